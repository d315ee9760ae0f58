import { Injectable, inject, signal } from '@angular/core';

import { WritingScope } from '../../session/session-scope';

/** The text of the editor that was closed or emptied last. The tool "restore" brings it back. */
@Injectable({ providedIn: 'root' })
export class LastText {
  readonly markup = signal('');

  constructor() {
    inject(WritingScope).join(() => this.markup.set(''));
  }
}
