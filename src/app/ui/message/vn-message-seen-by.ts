import { ChangeDetectionStrategy, Component, OnInit, computed, inject, input, output } from '@angular/core';

import type { SeenByRecord } from '../../../contract/messages';
import { Loading } from '../../core/loading';
import { TranslatePipe } from '../../startup/translate-pipe';
import { MessageService } from '../../stores/message-service';
import { VnDialog } from '../dialogs/vn-dialog';
import { VnAllPeople } from '../vn-all-people';

/** Dialog with the users who have seen a message. */
@Component({
  selector: 'vn-message-seen-by',
  imports: [TranslatePipe, VnAllPeople, VnDialog],
  templateUrl: './vn-message-seen-by.html',
  styleUrl: './vn-message-seen-by.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMessageSeenBy implements OnInit {
  private readonly messageService = inject(MessageService);

  /** The viewers known so far. They stay visible if the current ones can't be loaded. */
  readonly seenBy = input.required<SeenByRecord>();
  readonly messageId = input.required<string>();
  /** Emits the last loaded viewers when the dialog closes. */
  readonly closed = output<SeenByRecord>();

  private readonly newer = new Loading<SeenByRecord>();

  protected readonly shown = computed(() => this.newer.answer() ?? this.seenBy());

  ngOnInit(): void {
    void this.newer.ask(() => this.messageService.getWhoViewedMyMessage(this.messageId()));
  }
}
