import { Injectable, TemplateRef, signal } from '@angular/core';

/** The free room of the top bar, which the open page may use. */
@Injectable({ providedIn: 'root' })
export class TopBar {
  readonly notice = signal<TemplateRef<unknown> | undefined>(undefined);
}
