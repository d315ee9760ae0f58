import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  computed,
  effect,
  inject,
  input,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';

import { TranslatePipe } from '../startup/translate-pipe';
import { closePopover } from './close-popover';
import { DialogBoxService } from './dialogs/dialog-box-service';
import { close } from './icons';
import { UNTIL_NOTICED, topDialog } from './say';
import { VnIcon } from './vn-icon';

export interface Toast {
  title?: string;
  text: string;
  kind: 'success' | 'error';
  icon?: Readonly<{ path: string; word: string }>;
}

@Component({
  selector: 'vn-toasts',
  imports: [TranslatePipe, VnIcon],
  templateUrl: './vn-toasts.html',
  styleUrl: './vn-toasts.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnToasts {
  readonly toasts = input.required<readonly Toast[]>();
  readonly dismissed = output<Toast>();

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly list = viewChild.required<ElementRef<HTMLElement>>('list');

  protected readonly close = close;
  private readonly announceable = signal<readonly Toast[]>([]);
  /**
   * Toasts in the list. A new one waits until screen readers know the list, which may just have been moved: otherwise
   * they wouldn't read it.
   */
  protected readonly shown = computed(() =>
    this.toasts().filter((toast) => this.announceable().includes(toast)),
  );
  private waiting?: ReturnType<typeof setTimeout>;
  /** What had the focus before it came here. */
  private before: EventTarget | null = null;

  constructor() {
    const { depth } = inject(DialogBoxService);
    let depthBefore = depth();
    effect(() => {
      // On a phone, remove toasts about successful actions when another dialog opens: they would cover its first field,
      // and the user has moved on. Toasts about new messages stay. Only they have a title.
      if (depth() > depthBefore && innerWidth < 600) {
        untracked(this.toasts)
          .filter(({ kind, title }) => kind === 'success' && title === undefined)
          .forEach((toast) => this.dismissed.emit(toast));
      }
      depthBefore = depth();
    });
    effect((onCleanup) => {
      depth();
      if (this.toasts().length === 0) {
        closePopover(this.list().nativeElement);
        return;
      }
      // Wait until a new dialog has opened, which takes until the next frame.
      const frame = requestAnimationFrame(() => this.show());
      onCleanup(() => cancelAnimationFrame(frame));
    });
  }

  protected remember({ relatedTarget }: FocusEvent): void {
    if (!this.list().nativeElement.contains(relatedTarget as Node | null)) {
      this.before = relatedTarget;
    }
  }

  /** Closed by keyboard, a toast gives the focus back. Its event has no number of clicks. */
  protected dismiss(toast: Toast, { detail }: MouseEvent): void {
    this.dismissed.emit(toast);
    if (detail === 0 && this.before instanceof HTMLElement) {
      this.before.focus();
    }
  }

  /** Moves the toasts into the topmost dialog, since they can't be clicked outside of it. */
  private show(): void {
    const list = this.list().nativeElement;
    const dialog = topDialog();
    const parent = dialog ?? this.host;
    if (list.parentElement !== parent) {
      parent.append(list);
      // Move the toasts out again when the dialog closes, or they would disappear with it.
      dialog?.addEventListener('close', () => this.toasts().length > 0 && this.show(), { once: true });
    }
    list.classList.toggle('in-dialog', dialog !== undefined);
    // `togglePopover(true)` leaves open toasts alone. Closing and reopening would announce them again and lose the
    // focus.
    list.togglePopover(true);
    clearTimeout(this.waiting);
    this.waiting = setTimeout(() => this.announceable.set(this.toasts()), UNTIL_NOTICED);
  }
}
