import { Injectable, TemplateRef, signal } from '@angular/core';

/** The free space in the top bar, where the open page can show a notice. */
@Injectable({ providedIn: 'root' })
export class TopBar {
  readonly notice = signal<TemplateRef<unknown> | undefined>(undefined);
}
