import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  Injector,
  afterNextRender,
  booleanAttribute,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  model,
  output,
  signal,
} from '@angular/core';

import { drawInSteps } from '../../core/draw-in-steps';
import { TranslatePipe } from '../../startup/translate-pipe';
import { afterPassing } from './after-passing';
import { ReplySynchronizer } from './reply-synchronizer';
import { VnReply } from './vn-reply';
import { VnRowOf } from './vn-row-of';

/** Number of replies that are rendered at once, about as many as fit on the screen. */
const RENDERED_AT_ONCE = 10;

/** The first replies to a message, or all of them. */
@Component({
  selector: 'vn-reply-list',
  imports: [TranslatePipe, VnReply, VnRowOf],
  template: `
    @if (replies().length; as total) {
      <ul [attr.aria-label]="total + ' ' + ((total === 1 ? 'PHRASE.REPLY' : 'PHRASE.REPLIES') | translate)">
        @for (reply of drawn(); track reply.id) {
          <li tabindex="-1" [vnRowOf]="reply">
            <vn-reply [message]="reply" [fromProfile]="fromProfile()" />
          </li>
        }
      </ul>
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
  private readonly destroyRef = inject(DestroyRef);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly replySynchronizer = inject(ReplySynchronizer);

  readonly messageId = input.required<string>();
  /** Number of replies to show. `undefined` shows all. */
  readonly messageLimit = input<number>();
  readonly fromProfile = input(false, { transform: booleanAttribute });

  /**
   * Number of replies that arrived after the user could see their place. They would push the next message away, so they
   * stay hidden until `show` is called.
   */
  readonly late = model(0);

  /** Emits when the user wants to see all replies. */
  readonly opened = output();

  private readonly loaded = computed(() => this.replySynchronizer.getReplies(this.messageId()));
  /**
   * Whether the replies may appear as soon as they arrive. If they weren't loaded yet when the card appeared, they stay hidden
   * until `load` has decided whether they would push the next message away.
   */
  private readonly isSettled = linkedSignal(() => this.replySynchronizer.isKnown(this.messageId()));
  protected readonly replies = computed(() => (this.isSettled() && this.late() === 0 ? this.loaded() : []));

  private readonly shown = computed(() => this.replies().slice(0, this.messageLimit() || undefined));
  protected readonly hidden = computed(() => this.replies().length - this.shown().length);
  /** Number of replies to render so far. */
  private readonly due = signal(RENDERED_AT_ONCE);
  protected readonly drawn = computed(() => this.shown().slice(0, this.due()));

  constructor() {
    effect((onCleanup) => {
      const id = this.messageId();
      this.replySynchronizer.news(id);
      this.replySynchronizer.retries(id);
      onCleanup(afterPassing(() => void this.load(id)));
    });
    drawInSteps(
      this.due,
      () => this.shown().length,
      (due) => this.due.set(due + RENDERED_AT_ONCE),
    );
  }

  /** Shows the late replies, and focuses the first one. */
  show(): void {
    this.late.set(0);
    const focusFirst = () => this.host.querySelector('li')?.focus({ preventScroll: true });
    afterNextRender(focusFirst, { injector: this.injector });
  }

  private async load(id: string): Promise<void> {
    const wasSettled = this.isSettled();
    // After a failure, a button stands where late replies are offered. A reply that the user has just sent stays in sight.
    const isOffered =
      this.replySynchronizer.failure(id) !== undefined && this.replySynchronizer.getSent(id).length === 0;
    await this.replySynchronizer.load(id);
    if (!this.destroyRef.destroyed) {
      // A reply that somebody has just written is news, and appears at once.
      const hasNews = this.replySynchronizer.news(id) > 0;
      const isLate = !wasSettled && !hasNews && this.isAboveVisible();
      this.late.set(isLate || isOffered ? this.loaded().length : 0);
      this.isSettled.set(this.replySynchronizer.isKnown(id));
    }
  }

  /** Whether the message is in a list, and the window shows where the next one begins. */
  private isAboveVisible(): boolean {
    const { bottom } = this.host.closest('li')?.getBoundingClientRect() ?? { bottom: 0 };
    return bottom > 0 && bottom < innerHeight;
  }
}
