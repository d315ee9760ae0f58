import { Directive, input, output } from '@angular/core';
import { MatAutocompleteTrigger } from '@angular/material/autocomplete';
import { timer } from 'rxjs';

/** Opens what a picker offers. What Enter means is for the picker to say. */
@Directive({ selector: 'textarea[vnOffer]' })
export class VnOffer extends MatAutocompleteTrigger {
  /** Some of it is drawn only for whoever goes further down. */
  readonly isPart = input(false);
  /** Has to be done at once. */
  readonly restWanted = output();

  override _handleFocus(): void {
    // Opened by the focus alone, it would cover what comes below, also when a form has just appeared.
  }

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
    } else if (this.isPart() && this.panelOpen && ['ArrowDown', 'ArrowUp'].includes(event.key)) {
      event.preventDefault();
      this.restWanted.emit();
      // Material first goes back to where it begins, as always when there are other options.
      timer(0).subscribe(() => super._handleKeydown(event));
    } else if (!['Enter', 'Escape'].includes(event.key)) {
      super._handleKeydown(event);
    }
  }
}
