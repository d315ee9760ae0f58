import { Directive } from '@angular/core';
import { MatAutocompleteTrigger } from '@angular/material/autocomplete';

/** Opens what a field offers. Material's own takes every Escape, also what is meant for the dialog around the field. */
@Directive({ selector: 'textarea[vnOffer]' })
export class VnOffer extends MatAutocompleteTrigger {
  override _handleKeydown(event: KeyboardEvent): void {
    if (event.key !== 'Escape') {
      super._handleKeydown(event);
    } else if (this.panelOpen) {
      event.preventDefault();
      event.stopPropagation();
      this.closePanel();
    }
  }
}
