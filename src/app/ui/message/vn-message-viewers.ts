/*
 * Shows how many users have seen a message, and opens the list of them on a click. The record
 * comes from `knownViewers` if it has one for the message, otherwise from this component's own
 * request; without either, there is no button. Requests and the result of the dialog both go
 * through `take`, which stores the record in `knownViewers`.
 */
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

/** Button with the number of users who have seen a message. Opens the list of these users. */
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

  // If the viewers can't be loaded, no error is shown: the card is usable without their number.
  private readonly viewers = new Loading<SeenByRecord>();

  protected readonly icon = mdiEyeOutline;
  protected readonly seenBy = computed(
    () => this.knownViewers.get(this.message().id) ?? this.viewers.answer(),
  );

  /**
   * `filter` has to stay before `take(1)`: otherwise a broadcast about other messages would use up
   * the single reload. A message that is already seen needs no subscription.
   */
  ngOnInit(): void {
    this.destroyed.onDestroy(afterPassing(() => this.load()));
    if (!this.message().message_seen) {
      // Once the message is marked as seen, the user counts as a viewer too, so the number has to be loaded again.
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

  /**
   * The dialog starts with the record on display and may return a newer one. Without a result, the
   * number stays as it is.
   */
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

  /**
   * Runs a question and shares its answer through `knownViewers`. If the question fails, the error
   * skips `set`, so a record stored earlier stays in place.
   */
  private take(question: () => Promise<SeenByRecord>): void {
    void this.viewers.ask(async (abortSignal) => {
      const seenBy = await question();
      // Checked after the wait, since the signal may be aborted in the meantime. A late answer
      // must not replace the shared record.
      if (!abortSignal.aborted) {
        this.knownViewers.set(this.message().id, seenBy);
      }
      return seenBy;
    });
  }
}
