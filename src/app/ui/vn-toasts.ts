import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  effect,
  inject,
  input,
  output,
  untracked,
  viewChild,
} from '@angular/core';

import { TranslatePipe } from '../startup/translate-pipe';
import { DialogBoxService } from './dialogs/dialog-box-service';
import { close } from './icons';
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

  constructor() {
    const { depth } = inject(DialogBoxService);
    let depthBefore = depth();
    effect(() => {
      // Whoever goes on with the next thing has seen it. On a phone it would lie on the first field of that.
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
        this.list().nativeElement.hidePopover();
        return;
      }
      // Until then a new dialog is not open yet.
      const frame = requestAnimationFrame(() => this.show());
      onCleanup(() => cancelAnimationFrame(frame));
    });
  }

  /** In the uppermost dialog: what lies outside it can be neither clicked nor heard. */
  private show(): void {
    const list = this.list().nativeElement;
    const dialog = [...document.querySelectorAll('dialog:modal')].at(-1);
    const place = dialog ?? this.host;
    if (list.parentElement !== place) {
      place.append(list);
      // Or they would go with it.
      dialog?.addEventListener('close', () => this.toasts().length > 0 && this.show(), { once: true });
    }
    list.classList.toggle('in-dialog', dialog !== undefined);
    // Shown anew, it would be read out once more and lose the focus.
    list.togglePopover(true);
  }
}
