import { Directive, effect, input, signal } from '@angular/core';

import { say } from '../../ui/say';

/**
 * Shows a text at once, but lets screen readers say it only when the user has left the field: nobody who is typing a title
 * wants to hear that the description is missing too.
 */
@Directive({
  selector: '[vnSaidAfterTyping]',
  host: {
    '[textContent]': 'text()',
    '(document:input)': 'isTyping.set(true)',
    '(document:change)': 'isTyping.set(false)',
    '(document:focusout)': 'isTyping.set(false)',
  },
})
export class VnSaidAfterTyping {
  readonly text = input.required<string>({ alias: 'vnSaidAfterTyping' });
  protected readonly isTyping = signal(false);

  constructor() {
    let said = '';
    effect(() => {
      const text = this.text();
      if (!this.isTyping() && text !== said) {
        said = text;
        if (text) {
          say(text);
        }
      }
    });
  }
}
