import { OverlayContainer } from '@angular/cdk/overlay';
import { ElementRef, Injectable, inject } from '@angular/core';

/**
 * Places the menus of a view inside of its `<dialog>`: while a modal dialog is open, the user can't click anything
 * outside of it.
 */
@Injectable()
export class DialogOverlays extends OverlayContainer {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected override _createContainer(): void {
    super._createContainer();
    const dialog = this.host.closest('dialog') ?? this.host.querySelector('dialog');
    dialog?.append(this._containerElement!);
  }
}
