import { Directive, input, output } from '@angular/core';
import { MatAutocompleteTrigger } from '@angular/material/autocomplete';
import { timer } from 'rxjs';

/** Opens the suggestions of a picker. `VnPicker` itself handles Enter. */
@Directive({ selector: 'textarea[vnOffer]' })
export class VnOffer extends MatAutocompleteTrigger {
  /** Whether only the first suggestions are rendered. */
  readonly isPart = input(false);
  /** Fires on the arrow keys while `isPart` is set. The listener has to render all suggestions synchronously. */
  readonly restWanted = output();

  override _handleFocus(): void {
    // Don't open on focus: the suggestions would cover the fields below, even when a form has just opened.
  }

  /**
   * Opens the suggestions at every input. The base class doesn't if the same letter is typed again after a selection.
   */
  override _handleInput(): void {
    this.openPanel();
  }

  /**
   * Handles Escape only while the suggestions are open, since the key is otherwise meant for the surrounding dialog.
   * The base class would always handle it.
   */
  override _handleKeydown(event: KeyboardEvent): void {
    if (event.key === 'Escape' && this.panelOpen) {
      event.preventDefault();
      event.stopPropagation();
      this.closePanel();
    } else if (this.isPart() && this.panelOpen && ['ArrowDown', 'ArrowUp'].includes(event.key)) {
      event.preventDefault();
      this.restWanted.emit();
      // When new options appear, the base class first resets the active option. Handle the key after that.
      timer(0).subscribe(() => super._handleKeydown(event));
    } else if (!['Enter', 'Escape'].includes(event.key)) {
      super._handleKeydown(event);
    }
  }
}
