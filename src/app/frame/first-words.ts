import { Injectable } from '@angular/core';

import { isWriting } from '../ui/is-writing';

const TEXT_FIELDS = 'textarea, input:is([type=text], [type=search], [type=email], :not([type]))';

/**
 * Holds what the user types after a click on "+" until a field of the new dialog has the focus, and adds it there.
 * Otherwise the first words would be lost, since the dialog takes a moment to appear.
 */
@Injectable({ providedIn: 'root' })
export class FirstWords {
  private words = '';
  private ending?: AbortController;

  /**
   * Holds what is typed from now on, after the given words. The returned function forgets what no field has taken. It
   * does nothing if words were being held before, since those belong to another click.
   */
  hold(words = ''): () => void {
    this.words += words;
    if (this.ending) {
      return () => undefined;
    }
    this.ending = new AbortController();
    const options = { capture: true, signal: this.ending.signal };
    document.addEventListener('keydown', (event) => this.take(event), options);
    // Wait for the end of the rendering, which may still fill the field with a draft.
    document.addEventListener('focusin', () => queueMicrotask(() => this.pass()), options);
    return () => this.drop();
  }

  private drop(): void {
    this.ending?.abort();
    this.ending = undefined;
    this.words = '';
  }

  private take(event: KeyboardEvent): void {
    const { key } = event;
    const isShortcut = event.metaKey || (event.ctrlKey && !event.getModifierState('AltGraph'));
    // A space before the first letter presses the focused button.
    if (isWriting() || isShortcut || (key === ' ' && !this.words)) {
      return;
    }
    if (key.length === 1) {
      this.words += key;
      event.preventDefault();
    } else if (key === 'Backspace') {
      this.words = this.words.slice(0, -1);
    } else if (key === 'Tab' && this.words) {
      // What follows was meant for the next field, which isn't there yet.
      this.words += ' ';
    }
  }

  private pass(): void {
    const field = document.activeElement;
    if (!this.ending || !field?.matches('input, select, textarea')) {
      return;
    }
    const { words } = this;
    // A field without text ends this too: in a list of options, letters choose one.
    this.drop();
    if (words && field.matches(TEXT_FIELDS)) {
      (field as HTMLInputElement).value += words;
      field.dispatchEvent(new InputEvent('input', { bubbles: true }));
    }
  }
}
