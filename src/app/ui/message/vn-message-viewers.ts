import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  OnInit,
  computed,
  inject,
  input,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { mdiEyeOutline } from '@mdi/js';
import { filter, take } from 'rxjs';

import type { Message, SeenByRecord } from '../../../contract/messages';
import { Loading } from '../../core/loading';
import { MessageSyncService } from '../../core/message-sync-service';
import { TranslatePipe } from '../../startup/translate-pipe';
import { MessageService } from '../../stores/message-service';
import { DialogBoxService } from '../dialogs/dialog-box-service';
import { VnIcon } from '../vn-icon';
import { afterPassing } from './after-passing';
import { KnownViewers } from './known-viewers';

/** How many have seen a message, and the way to who they are. */
@Component({
  selector: 'vn-message-viewers',
  imports: [TranslatePipe, VnIcon],
  template: `
    @if (seenBy(); as record) {
      <button type="button" class="action" (click)="show(record)">
        <vn-icon [path]="icon" />
        {{ 'PHRASE.LABEL_296' | translate }} {{ record.total }}
      </button>
    }
  `,
  styleUrl: './message-action.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMessageViewers implements OnInit {
  private readonly destroyed = inject(DestroyRef);
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly knownViewers = inject(KnownViewers);
  private readonly messageService = inject(MessageService);
  private readonly messageSyncService = inject(MessageSyncService);

  readonly message = input.required<Message>();

  // It is an extra of the card: when no answer comes, nothing is said of it.
  private readonly viewers = new Loading<SeenByRecord>();

  protected readonly icon = mdiEyeOutline;
  protected readonly seenBy = computed(
    () => this.viewers.answer() ?? this.knownViewers.get(this.message().id),
  );

  ngOnInit(): void {
    this.destroyed.onDestroy(afterPassing(() => this.load()));
    if (!Number(this.message().message_seen)) {
      // Then the user is among them.
      this.messageSyncService
        .on('messagesSeen')
        .pipe(
          filter((ids) => ids.has(this.message().id)),
          take(1),
          takeUntilDestroyed(this.destroyed),
        )
        .subscribe(() => this.load());
    }
  }

  protected async show(seenBy: SeenByRecord): Promise<void> {
    const newer = await this.dialogBoxService.open(
      () => import('./vn-message-seen-by').then((m) => m.VnMessageSeenBy),
      { seenBy, messageId: this.message().id },
    );
    if (newer) {
      this.take(async () => newer);
    }
  }

  private load(): void {
    this.take(() => this.messageService.getWhoViewedMyMessage(this.message().id));
  }

  private take(question: () => Promise<SeenByRecord>): void {
    void this.viewers.ask(async (left) => {
      const seenBy = await question();
      if (!left.aborted) {
        this.knownViewers.set(this.message().id, seenBy);
      }
      return seenBy;
    });
  }
}
