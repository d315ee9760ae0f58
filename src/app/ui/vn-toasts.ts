import { ChangeDetectionStrategy, Component, ElementRef, effect, inject, viewChild } from '@angular/core';

import { TranslatePipe } from '../startup/translate-pipe';
import { DialogBoxService } from './dialogs/dialog-box-service';
import { close } from './icons';
import { ToasterService } from './toaster-service';
import { VnIcon } from './vn-icon';

@Component({
  selector: 'vn-toasts',
  imports: [TranslatePipe, VnIcon],
  templateUrl: './vn-toasts.html',
  styleUrl: './vn-toasts.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnToasts {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly toasterService = inject(ToasterService);
  private readonly list = viewChild.required<ElementRef<HTMLElement>>('list');

  protected readonly toasts = this.toasterService.toasts;
  protected readonly close = close;

  constructor() {
    const { depth } = inject(DialogBoxService);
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
    }
    list.classList.toggle('in-dialog', dialog !== undefined);
    // Shown anew, it would be read out once more and lose the focus.
    list.togglePopover(true);
  }

  protected readonly dismiss = this.toasterService.dismiss.bind(this.toasterService);
}
