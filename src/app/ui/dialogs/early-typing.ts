import { signal } from '@angular/core';

import { isWriting } from '../is-writing';

/**
 * Holds what the user types from now on until a field of the dialog that is opening has the focus, and writes it there.
 * Otherwise the first letters would be lost, since the dialog takes a moment to appear.
 */
export class EarlyTyping {
  private readonly over = new AbortController();
  /** Names the pressed button, so that text from before a reload returns only to the same kind of dialog. */
  private readonly key = `first words: ${document.activeElement?.closest('button')?.textContent}`;

  readonly text = signal('');

  /** The dialog, once it is displayed. If it has finished loading without a focused field, the keys belong to it. */
  dialog?: Element;

  constructor() {
    const options = { capture: true, signal: this.over.signal };
    document.addEventListener('keydown', (event) => this.take(event), options);
    // Wait for the end of the rendering, which may still fill the field with a draft.
    document.addEventListener('focusin', () => queueMicrotask(() => this.pass()), options);
  }

  /** Forgets what no field has taken. */
  drop(): void {
    this.over.abort();
    this.text.set('');
    this.dialog = undefined;
  }

  /** Stores the text, which outlives a reload until the same button is pressed again. */
  keep(): void {
    if (this.text()) {
      sessionStorage.setItem(this.key, this.text());
    }
  }

  private take(event: KeyboardEvent): void {
    const { key } = event;
    if (this.dialog?.querySelector('[role=progressbar]') === null) {
      this.drop();
    }
    const isShortcut = event.metaKey || (event.ctrlKey && !event.getModifierState('AltGraph'));
    if (this.over.signal.aborted || isWriting() || isShortcut || this.isPressing(key)) {
      return;
    }
    if (key.length === 1) {
      this.text.update((text) => text + key);
      event.preventDefault();
    } else if (key === 'Backspace') {
      this.text.update((text) => text.slice(0, -1));
    } else if (key === 'Tab' && this.text()) {
      // What follows was meant for the next field, which isn't there yet.
      this.text.update((text) => `${text} `);
    } else if (key === 'Enter' && this.text()) {
      // Otherwise it would press the button that has opened the dialog.
      event.preventDefault();
    }
  }

  /**
   * Whether the key presses a button: of the dialog that tells about the loading, of its question, or, if no word has
   * begun, of the dialog itself.
   */
  private isPressing(key: string): boolean {
    const { activeElement } = document;
    const isInDialog = !this.text() && this.dialog?.contains(activeElement);
    const isButton =
      isInDialog || activeElement?.matches('vn-loading-dialog button, vn-generic-dialog button');
    return [' ', 'Enter'].includes(key) && !!isButton;
  }

  private pass(): void {
    const field = document.activeElement;
    if (this.over.signal.aborted || !field?.matches('input, select, textarea, [contenteditable]')) {
      return;
    }
    const text = (sessionStorage.getItem(this.key) ?? '') + this.text();
    sessionStorage.removeItem(this.key);
    // A field without text ends this too: in a list of options, letters choose one.
    this.drop();
    if (text) {
      document.execCommand('insertText', false, text);
    }
  }
}
