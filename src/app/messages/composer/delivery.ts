import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';

import type { Message } from '../../../contract/messages';
import { sameId } from '../../core/ids';
import { MessageSyncService } from '../../core/message-sync-service';
import { CreateOnce } from '../../core/once';
import { Auth } from '../../session/auth';
import { isRefusal } from '../../session/failure-styles';
import { Translations } from '../../startup/translations';
import { BoxRefresh, tellsNoPlaces } from '../../stores/box-refresh';
import { Extradata, MessageService, NewMessage } from '../../stores/message-service';
import { ToasterService } from '../../ui/toaster-service';

/** Brings a message to the service once. */
export class Delivery {
  private readonly boxRefresh = inject(BoxRefresh);
  private readonly messageService = inject(MessageService);
  private readonly messageSyncService = inject(MessageSyncService);
  private readonly toasterService = inject(ToasterService);
  private readonly translations = inject(Translations);
  private readonly user = inject(Auth).user;

  readonly once = new CreateOnce<Message>((since) =>
    this.messageService.get(since ? { last_id: String(since), reverse: true } : { per_page: 1 }),
  );

  constructor() {
    this.messageSyncService
      .on('newMessage')
      .pipe(takeUntilDestroyed())
      .subscribe(({ user_id }) => {
        // The same person writes elsewhere too, and perhaps the very same words.
        if (sameId(user_id, this.user()?.id)) {
          this.once.lookAhead();
        }
      });
  }

  /**
   * Hands back the new message. `leave` is called when it goes out: from then on nobody knows how it ends. `latest`
   * tells what would have been too old before.
   */
  async send(
    message: NewMessage,
    latest: (told: Extradata) => Promise<Partial<Extradata>>,
    leave: () => void,
  ): Promise<Partial<Message>> {
    const { extradata } = message;
    const corrected = await this.correct(message);
    if (corrected) {
      return corrected;
    }
    return this.once.run(
      tellingOf(message),
      async (checkSession) => {
        const complete = { ...extradata, ...(await latest(extradata)) };
        checkSession();
        leave();
        return this.post({ ...message, extradata: complete });
      },
      (row) => this.isSame(row, message),
    );
  }

  /** What got no answer may have arrived, before its words were corrected. Then they are changed there. */
  private async correct(message: NewMessage): Promise<Message | undefined> {
    const { doubt } = this.once;
    const sent: ReturnType<typeof tellingOf> = doubt && JSON.parse(doubt.what);
    const before = { ...message, content: sent?.[2] };
    if (before.content === message.content || JSON.stringify(tellingOf(before)) !== doubt?.what) {
      return undefined;
    }
    const isIt = (row: Message) => this.isSame(row, before);
    const found = await this.once.run(sent, async () => undefined, isIt);
    if (found) {
      await this.messageService.update(found.id, message.content);
      this.messageSyncService.broadcast('messageChanged', { id: found.id, content: message.content });
    }
    return found;
  }

  /** That a plan has no places left may be told beside a message that was sent, too. */
  private async post(message: NewMessage): Promise<Partial<Message>> {
    const writer = this.user()?.id;
    try {
      const { sent, remark } = await this.messageService.sendStreamMsg(message);
      if (remark?.notification && this.user()?.id === writer) {
        this.toasterService.news(this.translations.get('MISC.MESSAGE'), remark.notification);
      }
      if (tellsNoPlaces(remark)) {
        void this.boxRefresh.refresh();
      }
      return sent;
    } catch (failure) {
      if (isRefusal(failure) && !failure.unanswered) {
        void this.boxRefresh.refresh();
      }
      throw failure;
    }
  }

  /** The same words may have gone to others, from another window for example. */
  private async isSame(row: Message, { objid, to, content, extracontent }: NewMessage): Promise<boolean> {
    if (
      row.content !== content ||
      row.extratype !== extracontent ||
      !sameId(row.objid, objid) ||
      !sameId(row.author_id, this.user()?.id)
    ) {
      return false;
    }
    const groups = await this.messageService.getContentSharedWithGroups(row.id, 'get-rel-groups');
    return groups.length === to.length && to.every(({ id }) => groups.some((group) => sameId(group.id, id)));
  }
}

/** What tells one message from another. */
const tellingOf = ({ objid, to, content, extradata }: NewMessage) =>
  [objid, to.map(({ id }) => id), content, extradata] as const;
