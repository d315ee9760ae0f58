import { signal } from '@angular/core';

import { isWriting } from '../is-writing';

/**
 * Holds what the user types from now on until a field of the dialog that is opening has the focus, and writes it there.
 * Otherwise the first words would be lost, since the dialog takes a moment to appear.
 */
export class FirstWords {
  private readonly over = new AbortController();
  /** Names the pressed button, so that words from before a reload return only to the same kind of dialog. */
  private readonly key = `first words: ${document.activeElement?.closest('button')?.textContent}`;

  readonly words = signal('');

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
    this.words.set('');
    this.dialog = undefined;
  }

  /** Stores the words, which outlive a reload until the same button is pressed again. */
  keep(): void {
    if (this.words()) {
      sessionStorage.setItem(this.key, this.words());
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
      this.words.update((words) => words + key);
      event.preventDefault();
    } else if (key === 'Backspace') {
      this.words.update((words) => words.slice(0, -1));
    } else if (key === 'Tab' && this.words()) {
      // What follows was meant for the next field, which isn't there yet.
      this.words.update((words) => `${words} `);
    } else if (key === 'Enter' && this.words()) {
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
    const isInDialog = !this.words() && this.dialog?.contains(activeElement);
    const isButton =
      isInDialog || activeElement?.matches('vn-loading-dialog button, vn-generic-dialog button');
    return [' ', 'Enter'].includes(key) && !!isButton;
  }

  private pass(): void {
    const field = document.activeElement;
    if (this.over.signal.aborted || !field?.matches('input, select, textarea, [contenteditable]')) {
      return;
    }
    const words = (sessionStorage.getItem(this.key) ?? '') + this.words();
    sessionStorage.removeItem(this.key);
    // A field without text ends this too: in a list of options, letters choose one.
    this.drop();
    if (words) {
      document.execCommand('insertText', false, words);
    }
  }
}
