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
import type { ProtectedInput } from './protected-input';
import { VisibleWindow } from './visible-window';

/**
 * How the user dismisses a dialog: by its close button (`cross`), by opening another page (`leave`), or by Escape, the
 * phone's back button or a click beside the dialog, which may be accidental (`slip`).
 */
export type Dismissal = 'cross' | 'leave' | 'slip';

/**
 * Decides whether a dialog may be dismissed. `over` is aborted when the dialog closes, which makes an open question
 * obsolete.
 */
export type MayDismiss = (by: Dismissal, over: AbortSignal) => boolean | Promise<boolean>;

let dialogCount = 0;

/**
 * Frame of a modal dialog, built on the `<dialog>` element. It loads no further code, so it can also report that code
 * failed to load.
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
    '(keydown.escape)': 'escape($event)',
  },
})
export class VnDialog<Result> {
  /** Title of the dialog. Projected content with the attribute `headline` replaces it, for more than plain text. */
  readonly heading = input.required<string>();
  /**
   * Line below the title, such as the name of the record or its box. Screen readers read it when the dialog opens, and
   * projected content with the attribute `explanation`. All other content is left to the user.
   */
  readonly about = input('');
  /** Marks the dialog as urgent for screen readers. */
  readonly alert = input(false, { transform: booleanAttribute });
  /** Shows a close button in the top right corner. */
  readonly closable = input(false, { transform: booleanAttribute });
  /** Fixed width with room for a form. On a phone, the dialog fills the width. */
  readonly wide = input(false, { transform: booleanAttribute });
  /**
   * Large dialog for longer work, which fills the screen of a phone. The content has its own layout, and may set the
   * width by `--vn-large-width`.
   */
  readonly large = input(false, { transform: booleanAttribute });
  /**
   * Dialog that fills the window, with a dark bar for projected `[actions]`. The close button gets the focus first,
   * since the actions may appear and disappear.
   */
  readonly whole = input(false, { transform: booleanAttribute });
  /** Whether another layer covers the whole dialog. If so, the close button is inert. */
  readonly covered = input(false, { transform: booleanAttribute });
  /** Decides whether the user may dismiss the dialog. Not called when a button in the dialog calls `close`. */
  readonly mayDismiss = input<MayDismiss>(() => true);
  /** Emits the result, or `undefined` if the user dismissed the dialog. */
  readonly closed = output<Result | undefined>();

  private readonly dialog = viewChild.required<ElementRef<HTMLDialogElement>>('dialog');
  private readonly over = new AbortController();
  private asked?: Promise<boolean>;
  private focused: Element | null = null;

  /** Unsaved input of the form in this dialog, set by `vnUnsaved`. */
  unsaved?: ProtectedInput<object>;
  /**
   * Whether the dialog was closed, or the user has agreed to leave the page. If it is destroyed before that, for
   * example because the session has ended, `vnUnsaved` keeps the input.
   */
  isOver = false;

  protected readonly cross = close;
  protected readonly visible = inject(VisibleWindow).value;
  protected readonly id = `vn-dialog-${++dialogCount}`;
  protected pressed: EventTarget | null = null;

  constructor() {
    afterNextRender(() => this.dialog().nativeElement.showModal());
    const height = computed(() => this.visible().height);
    afterRenderEffect(() => {
      // Reading `height` repeats this effect when the on-screen keyboard opens or closes, so that the focused field
      // stays visible.
      height();
      this.dialog()
        .nativeElement.querySelector(':is(input, select, textarea):focus')
        ?.scrollIntoView({ block: 'nearest' });
    });
    inject(Leaving).join(async (isSigningOut) => (this.isOver = isSigningOut || (await this.ask('leave'))));
    inject(DestroyRef).onDestroy(() => this.over.abort());
  }

  close(result?: Result): void {
    if (this.over.signal.aborted) {
      return;
    }
    this.isOver = true;
    this.over.abort();
    this.dialog().nativeElement.close();
    // Emit the result at once, not on the browser's later `close` event: if the user answers "Keep editing" and goes
    // back again immediately, a new question has to appear.
    this.closed.emit(result);
  }

  /** Closes the dialog as if the user had dismissed it. Asks first if there is unsaved input. */
  async dismiss(by: Dismissal): Promise<void> {
    if ((await this.ask(by)) && !this.over.signal.aborted) {
      this.close();
    }
  }

  /** Returns whether the dialog may close. A second attempt waits for the question that is already open. */
  private async ask(by: Dismissal): Promise<boolean> {
    const over = this.over.signal;
    this.asked ??= this.mayGo(by, over);
    const isDismissed = await this.asked;
    this.asked = undefined;
    return isDismissed || over.aborted;
  }

  /**
   * Calls `mayDismiss` before the question about unsaved input. In some dialogs, it only closes a drawer and returns
   * `false`, which discards nothing.
   */
  private async mayGo(by: Dismissal, over: AbortSignal): Promise<boolean> {
    return (
      over.aborted ||
      ((await this.mayDismiss()(by, over)) && ((await this.unsaved?.mayDiscard(over)) ?? true))
    );
  }

  /**
   * Dismisses the dialog on Escape. Browsers do that too, but without a click in between, the key closes all dialogs that
   * are open at once.
   */
  protected escape(event: Event): void {
    if (this.dialog().nativeElement.querySelector('.cdk-overlay-pane')) {
      // The key belongs to the menu inside the dialog.
      return;
    }
    // The menu that opened the dialog may still be fading out, and would react to the key.
    event.stopPropagation();
    // Browsers clear a search field on Escape.
    const isClearing = (event.target as Element).matches('[type=search]:not(:placeholder-shown)');
    if (!event.defaultPrevented && !isClearing) {
      event.preventDefault();
      void this.dismiss('slip');
    }
  }

  /**
   * Handles the phone's back button, and Escape while nothing in the dialog has the focus. Ignores the `cancel` events of
   * elements inside the dialog, such as that of a file input when no file was chosen.
   */
  protected cancel(event: Event): void {
    this.focused = document.activeElement;
    if (event.target === this.dialog().nativeElement && event.cancelable) {
      event.preventDefault();
      void this.dismiss('slip');
    }
  }

  /**
   * Dismisses the dialog on a click beside it. The panel fills the `<dialog>`, so only such clicks have the `<dialog>`
   * itself as target. Clicks that began inside are ignored, for example when selecting text.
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
      // Browsers ignore `preventDefault` on a second `cancel` event in a row, and close the dialog without a question.
      // Open it again and ask.
      this.dialog().nativeElement.showModal();
      if (this.focused instanceof HTMLElement) {
        this.focused.focus();
      }
      void this.dismiss('slip');
    }
  }
}
