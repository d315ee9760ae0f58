import { Injectable, inject, signal } from '@angular/core';

import { WritingScope } from '../../session/session-scope';

/** What stood last in an editor that is gone, for whoever closed or emptied it by mistake. */
@Injectable({ providedIn: 'root' })
export class LastText {
  readonly markup = signal('');

  constructor() {
    inject(WritingScope).join(() => this.markup.set(''));
  }
}
