import { ElementRef, Injectable, inject, signal } from '@angular/core';

/** What the panel of the explorer and whatever stands in it both know: whether it is open. */
@Injectable()
export class ExplorerDoor {
  private readonly panel = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly isOpen = signal(false);

  close(): void {
    this.panel.hidePopover();
  }
}
