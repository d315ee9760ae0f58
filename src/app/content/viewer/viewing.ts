import { BreakpointObserver } from '@angular/cdk/layout';
import { Injectable, Type, computed, inject, linkedSignal, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { map } from 'rxjs';

import type { ContentItem } from '../../../contract/attachments';
import type { Message } from '../../../contract/messages';
import type { ViewerRequest } from '../../core/broadcaster';
import { ContentSynchronizer, Item, withChange, without } from '../../core/content-synchronizer';
import { Loading } from '../../core/loading';
import { MessageSyncService } from '../../core/message-sync-service';
import { StaleCheck } from '../../core/stale-check';
import { isYes } from '../../session/usual-form';
import { applyDefaults, updated } from '../../session/with-defaults';
import { AttachmentsService } from '../../stores/attachments-service';
import { withType } from '../../stores/item-type';
import { MessageService, messageDefaults } from '../../stores/message-service';
import { TaskSrv } from '../../stores/task-srv';
import { LazyCode } from '../../ui/lazy-code';
import { ContentService, ItemValues, SharedItem } from '../content-service';
import { isTaskGone } from '../is-gone';
import { isKnown } from '../items/item-kinds';
import { WholeTask, followTask } from '../tasks/follow-task';
import { ViewerKind, viewerKinds } from './viewer-kinds';

type Area = Pick<ViewerKind, 'inputs'> & { view: Type<unknown> };

/**
 * Window size from which the message is shown beside the item. In smaller windows it is below the item, except on a
 * phone in landscape.
 */
const ROOM_FOR_BOTH = '(min-width: 926px) and (min-height: 510px)';

/** State of the viewer: what was requested, what was loaded, and which item is shown. */
@Injectable()
export class Viewing {
  private readonly attachmentsService = inject(AttachmentsService);
  private readonly contentService = inject(ContentService);
  private readonly contentSynchronizer = inject(ContentSynchronizer);
  private readonly messageService = inject(MessageService);
  private readonly lazyCode = inject(LazyCode);
  private readonly staleCheck = inject(StaleCheck);
  private readonly taskSrv = inject(TaskSrv);

  readonly request = signal<ViewerRequest | undefined>(undefined);
  /** The message that contains the items. */
  readonly message = signal<Message | undefined>(undefined);
  readonly items = signal<ContentItem[]>([]);
  /** A task, which is shown alone even if its message has other attachments. */
  readonly task = signal<WholeTask | undefined>(undefined);
  /** Id of the open box or, if none is open, of the item's own box. */
  readonly box = computed(() => {
    const request = this.request();
    return (request && 'objid' in request && request.objid) || this.message()?.objid;
  });
  /** Whether the items come from a list. Their messages aren't shown in that case. */
  readonly isAlone = computed(() => this.request()?.type === 'list');
  /** The component that shows the item. It is loaded together with the item. */
  readonly area = new Loading<Area>().reloadAfterFailedChange(() => this.lookIfGone());
  /** Whether others have deleted the item or its message, or no longer share it with the user. */
  readonly isGone = signal(false);

  readonly index = signal(0);
  readonly current = computed<ContentItem | undefined>(() => this.items()[this.index()]);
  readonly canEdit = computed(() => {
    const item = this.current();
    return this.message()?.delperm === '1' && item !== undefined && isKnown(item);
  });

  readonly isWide = toSignal(
    inject(BreakpointObserver)
      .observe(ROOM_FOR_BOTH)
      .pipe(map(({ matches }) => matches)),
    { requireSync: true },
  );
  /**
   * Whether the item hides its message. By default it does so in a small window, unless the message itself was opened.
   * A visible message stays visible when the window gets smaller, since the user may be writing a reply.
   */
  readonly isFull = linkedSignal<boolean, boolean>({
    source: this.isWide,
    computation: (isWide, before) =>
      !isWide && !this.isAlone() && (before?.value ?? this.request()?.type !== 'msg'),
  });

  constructor() {
    this.contentSynchronizer
      .on('itemChanged')
      .pipe(takeUntilDestroyed())
      .subscribe((item) => this.items.update((items) => withChange(items, item)));
    followTask(this.task);
    inject(MessageSyncService)
      .on('messageChanged')
      .pipe(takeUntilDestroyed())
      .subscribe(({ id, ...changes }) =>
        this.message.update((message) => (message?.id === id ? updated(message, changes) : message)),
      );
  }

  show(request: ViewerRequest): void {
    this.request.set(request);
    this.message.set('message' in request ? request.message : undefined);
    if (request.type === 'list') {
      const requestedIndex = request.items.findIndex(({ id }) => id === request.id);
      this.items.set([...request.items]);
      this.index.set(Math.max(0, requestedIndex));
    }
    void this.area.ask((abortSignal) =>
      this.staleCheck.open(
        () => this.fetch(request, abortSignal),
        () => this.isMissing(request),
      ),
    );
  }

  /** Shows the next or the previous item. After the last one comes the first. */
  step(by: 1 | -1): void {
    const { length } = this.items();
    this.index.update((index) => (index + by + length) % length);
  }

  /** Removes a deleted item and shows the next one. Returns `false` if there is none, and the viewer has to close. */
  leaveOut(item: Item): boolean {
    if (item.type === 'task' && item.id === this.task()?.task.id) {
      return false;
    }
    const items = this.items();
    const remaining = without(items, item);
    if (remaining !== items && remaining.length > 0) {
      const place = remaining.indexOf(this.current()!);
      this.index.update((index) => (place < 0 ? Math.min(index, remaining.length - 1) : place));
      this.items.set(remaining);
    }
    return remaining === items || remaining.length > 0;
  }

  /**
   * Saves title and description of the current item, even if the user goes to another item before that has finished.
   */
  describe(before: ItemValues, values: ItemValues): Promise<void> {
    const { type, id } = this.current()!;
    const item = { type, id, objid: this.message()?.objid, ...before };
    return this.contentService.describe(item, values);
  }

  private async isMissing(request: ViewerRequest): Promise<boolean> {
    const { family } = viewerKinds[request.type];
    const objid = this.box();
    if (!family || !('id' in request) || !objid) {
      return false;
    }
    const item: Pick<SharedItem, 'id' | 'objid'> & { type?: SharedItem['type'] } = { id: request.id, objid };
    return family === 'task'
      ? isTaskGone(this.taskSrv, { id: request.id, objid })
      : this.contentService.isGone(withType(family, item));
  }

  private async lookIfGone(): Promise<void> {
    this.isGone.set(await this.isShownGone().catch(() => false));
  }

  private async isShownGone(): Promise<boolean> {
    const [task, item, message, objid] = [this.task()?.task, this.current(), this.message(), this.box()];
    if (task) {
      return !!objid && isTaskGone(this.taskSrv, { id: task.id, objid });
    }
    if (item && isKnown(item)) {
      return this.contentService.isGone({ objid: message?.objid, ...item });
    }
    return !!message && !(await this.messageService.find(message));
  }

  private async fetch(request: ViewerRequest, abortSignal: AbortSignal): Promise<Area> {
    const kind = viewerKinds[request.type];
    const { family } = kind;
    const [area, content, opened] = await Promise.all([
      this.loadArea(kind),
      family && family !== 'task' && request.type !== 'list' && 'id' in request
        ? this.contentService.getSingle(family, request.id, request.objid)
        : undefined,
      request.type === 'task' ? this.attachmentsService.getTaskAttachments(request.id) : undefined,
    ]);
    if (opened && !abortSignal.aborted) {
      const { attachments: task, ...message } = opened;
      if (message.id) {
        this.message.set({ ...applyDefaults(message as Message, messageDefaults), attachments: [] });
      }
      this.task.set(task);
      // Update the cards of the task. They may be outdated, since the service doesn't announce changes by other users.
      const { id, done, doneby_name, task_homework_status } = task.task;
      this.contentSynchronizer.broadcast('itemChanged', {
        type: 'task',
        id,
        done,
        doneby_name,
        task_homework_status,
      });
    }
    if (content && !abortSignal.aborted) {
      const { attachments: items, ...message } = content;
      const requestedIndex = items.findIndex(({ active }) => isYes(active));
      this.message.set({ ...message, attachments: [] });
      this.items.set(items);
      this.index.set(Math.max(0, requestedIndex));
    }
    // If all attachments have been deleted, only the message is shown.
    return content?.attachments.length === 0 ? this.loadArea(viewerKinds.msg) : area;
  }

  private async loadArea({ load, inputs }: ViewerKind): Promise<Area> {
    return { view: await this.lazyCode.load(load()), inputs };
  }
}
