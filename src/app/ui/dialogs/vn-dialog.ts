import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  afterNextRender,
  afterRenderEffect,
  booleanAttribute,
  computed,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';

import { TranslatePipe } from '../../startup/translate-pipe';
import { close } from '../icons';
import { VnIcon } from '../vn-icon';
import { Leaving } from './leaving';
import type { UnsavedWords } from './unsaved-words';
import { VisibleWindow } from './visible-window';

/**
 * The cross means it, and so does whoever leaves the page. Everything else may be a slip: Escape, the phone's way
 * back, a click beside the dialog.
 */
export type Dismissal = 'cross' | 'leave' | 'slip';

/** `over` ends with the dialog, however that ends: a question about it has no sense any more. */
export type MayDismiss = (by: Dismissal, over: AbortSignal) => boolean | Promise<boolean>;

let opened = 0;

/**
 * The frame of a dialog, around whatever it shows. It is the browser's own: it needs no further code, so
 * it can also tell that nothing can be loaded.
 */
@Component({
  selector: 'vn-dialog',
  imports: [TranslatePipe, VnIcon],
  templateUrl: './vn-dialog.html',
  styleUrl: './vn-dialog.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    '[style.--vn-visible-top.px]': 'visible().top',
    '[style.--vn-visible-height.px]': 'visible().height',
    '(pointerdown)': 'pressed = $event.target',
    '(click)': 'dismissFromOutside($event)',
    '(keydown.escape)': 'keepEscape($event)',
  },
})
export class VnDialog<Result> {
  /** A `[headline]` inside it shows the same with more than words. */
  readonly heading = input.required<string>();
  /** Whose or where that is, below it. */
  readonly about = input('');
  /** Tells something that the user has to know now. */
  readonly alert = input(false, { transform: booleanAttribute });
  /** Has a cross, where no button of its own would close it. */
  readonly closable = input(false, { transform: booleanAttribute });
  /** Room for a form: it keeps its width whatever it shows, and takes all of it on a phone. */
  readonly wide = input(false, { transform: booleanAttribute });
  /**
   * A screen of its own, for whoever stays a while. What stands in it lays itself out, and may set `--vn-large-width`.
   */
  readonly large = input(false, { transform: booleanAttribute });
  /**
   * All of the window. Its head is a dark bar that has room for `[actions]`. These may come and go, so that the cross has
   * the focus at first.
   */
  readonly whole = input(false, { transform: booleanAttribute });
  /** Something inside it lies over all the rest, its cross included. */
  readonly covered = input(false, { transform: booleanAttribute });
  /** Asked when the user dismisses it. The dialog's own buttons just close it. */
  readonly mayDismiss = input<MayDismiss>(() => true);
  /** With nothing when it is dismissed. */
  readonly closed = output<Result | undefined>();

  private readonly dialog = viewChild.required<ElementRef<HTMLDialogElement>>('dialog');
  private isClicked = false;
  private readonly over = new AbortController();
  private asked?: Promise<boolean>;
  private focused: Element | null = null;

  /** Of the form inside it, which asks before they are lost. */
  unsaved?: UnsavedWords<object>;
  /** Closed, or left for another page. Else it is taken away without a question, with its session. */
  isOver = false;

  protected readonly cross = close;
  protected readonly visible = inject(VisibleWindow).value;
  protected readonly id = `vn-dialog-${++opened}`;
  protected pressed: EventTarget | null = null;

  constructor() {
    inject<ElementRef<HTMLElement>>(ElementRef).nativeElement.addEventListener('click', this.leaveOut, true);
    afterNextRender(() => this.dialog().nativeElement.showModal());
    const height = computed(() => this.visible().height);
    afterRenderEffect(() => {
      // A phone's keyboard has come or gone: what is being filled in stays in sight.
      height();
      this.dialog()
        .nativeElement.querySelector(':is(input, select, textarea):focus')
        ?.scrollIntoView({ block: 'nearest' });
    });
    const stay = inject(Leaving).join(async () => (this.isOver = await this.ask('leave')));
    inject(DestroyRef).onDestroy(() => {
      stay();
      this.over.abort();
    });
  }

  /** The second half of a double click was meant for what opened the dialog, not for what appeared in its place. */
  private readonly leaveOut = (event: MouseEvent): void => {
    if (event.detail > 1 && !this.isClicked) {
      event.preventDefault();
      event.stopPropagation();
    } else {
      this.isClicked = true;
    }
  };

  close(result?: Result): void {
    if (this.over.signal.aborted) {
      return;
    }
    this.isOver = true;
    this.over.abort();
    this.dialog().nativeElement.close();
    // The browser's own event comes later: whoever goes back before it would be held by a question that is answered.
    this.closed.emit(result);
  }

  /** As the user does: nothing that was not saved goes without a question. */
  async dismiss(by: Dismissal): Promise<void> {
    if ((await this.ask(by)) && !this.over.signal.aborted) {
      this.close();
    }
  }

  /** Whoever tries once more waits for the question that is on the screen already. */
  private async ask(by: Dismissal): Promise<boolean> {
    const over = this.over.signal;
    this.asked ??= this.mayGo(by, over);
    const isDismissed = await this.asked;
    this.asked = undefined;
    return isDismissed || over.aborted;
  }

  /** What lies over the form goes first, and nothing that was written there goes without a question. */
  private async mayGo(by: Dismissal, over: AbortSignal): Promise<boolean> {
    return (
      over.aborted ||
      ((await this.mayDismiss()(by, over)) && ((await this.unsaved?.mayDiscard(over)) ?? true))
    );
  }

  /** The menu that led here may still be fading away, and would take the key for itself. One in the dialog may have it. */
  protected keepEscape(event: Event): void {
    if (!this.dialog().nativeElement.querySelector('.cdk-overlay-pane')) {
      event.stopPropagation();
    }
  }

  /** By Escape, or by the phone's way back. What stands inside has such events too: a file that is not chosen. */
  protected cancel(event: Event): void {
    this.focused = document.activeElement;
    if (event.target === this.dialog().nativeElement && event.cancelable) {
      event.preventDefault();
      void this.dismiss('slip');
    }
  }

  /**
   * The panel fills the dialog, so a click on the dialog itself was one beside it. So is the end of a
   * movement that began inside, when text is selected for example: that one means nothing.
   */
  protected dismissFromOutside({ target }: Event): void {
    if (target === this.dialog().nativeElement && target === this.pressed) {
      void this.dismiss('slip');
    }
  }

  protected end(): void {
    if (this.over.signal.aborted) {
      return;
    }
    if (this.isOver) {
      this.closed.emit(undefined);
    } else {
      // Browsers don't let themselves be refused twice in a row: they have closed it without asking.
      this.dialog().nativeElement.showModal();
      if (this.focused instanceof HTMLElement) {
        this.focused.focus();
      }
      void this.dismiss('slip');
    }
  }
}
