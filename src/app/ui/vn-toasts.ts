import { ChangeDetectionStrategy, Component, ElementRef, effect, inject, viewChild } from '@angular/core';

import { TranslatePipe } from '../startup/translate-pipe';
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
  private readonly toasterService = inject(ToasterService);
  private readonly list = viewChild.required<ElementRef<HTMLElement>>('list');

  protected readonly toasts = this.toasterService.toasts;
  protected readonly close = close;

  constructor() {
    // Shown anew each time, since only the latest one opened lies above an open dialog.
    effect(() => {
      const list = this.list().nativeElement;
      list.hidePopover();
      if (this.toasts().length > 0) {
        list.showPopover();
      }
    });
  }

  protected readonly dismiss = this.toasterService.dismiss.bind(this.toasterService);
}
