import { ElementRef, Injectable, inject, signal } from '@angular/core';

import { closePopover } from '../../ui/close-popover';

/** Tells the content of the explorer's panel whether the panel is open, and lets the content close it. */
@Injectable()
export class ExplorerDoor {
  private readonly panel = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly isOpen = signal(false);

  close(): void {
    closePopover(this.panel);
  }
}
