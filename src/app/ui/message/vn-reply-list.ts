import {
  ChangeDetectionStrategy,
  Component,
  booleanAttribute,
  computed,
  effect,
  inject,
  input,
  output,
} from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';
import { afterPassing } from './after-passing';
import { ReplySynchronizer } from './reply-synchronizer';
import { VnReply } from './vn-reply';

/** The newest replies to a message. */
@Component({
  selector: 'vn-reply-list',
  imports: [TranslatePipe, VnReply],
  template: `
    @for (reply of shown(); track reply.id) {
      <vn-reply [message]="reply" [fromProfile]="fromProfile()" />
    }
    @if (hidden() > 0) {
      <button type="button" (click)="opened.emit()">
        (+{{ hidden() }})&nbsp;{{ 'PHRASE.LABEL_1013' | translate }}
      </button>
    }
  `,
  styleUrl: './vn-reply-list.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnReplyList {
  private readonly replySynchronizer = inject(ReplySynchronizer);

  readonly messageId = input.required<string>();
  /** Number of replies to show. `undefined` shows all. */
  readonly messageLimit = input<number>();
  readonly fromProfile = input(false, { transform: booleanAttribute });

  /** Emits when the user wants to see all replies. */
  readonly opened = output();

  private readonly replies = computed(() => this.replySynchronizer.getReplies(this.messageId()));

  protected readonly shown = computed(() => this.replies().slice(0, this.messageLimit() || undefined));
  protected readonly hidden = computed(() => this.replies().length - this.shown().length);

  constructor() {
    effect((onCleanup) => {
      const id = this.messageId();
      this.replySynchronizer.news(id);
      onCleanup(afterPassing(() => this.replySynchronizer.load(id)));
    });
  }
}
