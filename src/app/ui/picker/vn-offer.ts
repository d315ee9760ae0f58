import { Directive } from '@angular/core';
import { MatAutocompleteTrigger } from '@angular/material/autocomplete';

/** Opens what a picker offers. What Enter means is for the picker to say. */
@Directive({ selector: 'textarea[vnOffer]' })
export class VnOffer extends MatAutocompleteTrigger {
  /** Material's own stays closed when the same letter is typed once more, after a choice. */
  override _handleInput(): void {
    this.openPanel();
  }

  /** Material's own takes every Escape, also what is meant for the dialog around the field. */
  override _handleKeydown(event: KeyboardEvent): void {
    if (event.key === 'Escape' && this.panelOpen) {
      event.preventDefault();
      event.stopPropagation();
      this.closePanel();
    } else if (!['Enter', 'Escape'].includes(event.key)) {
      super._handleKeydown(event);
    }
  }
}
