import { OverlayContainer } from '@angular/cdk/overlay';
import { ElementRef, Injectable, inject } from '@angular/core';

/** Menus of a view that may stand in a dialog, or is one: outside of that nothing can be reached while it is open. */
@Injectable()
export class DialogOverlays extends OverlayContainer {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected override _createContainer(): void {
    super._createContainer();
    const dialog = this.host.closest('dialog') ?? this.host.querySelector('dialog');
    dialog?.append(this._containerElement!);
  }
}
