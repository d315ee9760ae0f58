import { Injectable, signal } from '@angular/core';

/** The text of the editor that was closed or emptied last. The tool "restore" brings it back. */
@Injectable({ providedIn: 'root' })
export class LastText {
  readonly markup = signal('');
}
