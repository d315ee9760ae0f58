import { Injectable, inject } from '@angular/core';

import { sessionSignal } from '../session/session-scope';
import { Translations } from '../startup/translations';

export interface Toast {
  text: string;
  kind: 'success' | 'error';
}

export type Deed =
  | 'MISC.DELETED'
  | 'MISC.EXCLUDED'
  | 'MISC.HANDED_IN'
  | 'MISC.INVITED'
  | 'MISC.MOVED'
  | 'MISC.SAVED'
  | 'MISC.TAKEN_BACK';

const DISPLAY_TIME = 10_000;
const LONGEST = 70;

/** Short notices at the edge of the screen, which leave by themselves. `vn-toasts` shows them. */
@Injectable({ providedIn: 'root' })
export class ToasterService {
  private readonly translations = inject(Translations);
  private readonly shown = sessionSignal<readonly Toast[]>([]);

  readonly toasts = this.shown.asReadonly();

  /** "Saved: Verbale.pdf" */
  done(deed: Deed, name: string): void {
    this.success(`${this.translations.get(deed)}: ${name || this.translations.get('MISC.UNTITLED')}`);
  }

  success(text: string): void {
    this.show({ text, kind: 'success' });
  }

  error(text: string): void {
    this.show({ text, kind: 'error' });
  }

  dismiss(toast: Toast): void {
    this.shown.update((toasts) => toasts.filter((other) => other !== toast));
  }

  private show({ text, kind }: Toast): void {
    const toast = { text: text.length > LONGEST ? `${text.slice(0, LONGEST)}...` : text, kind };
    this.shown.update((toasts) => [...toasts, toast]);
    setTimeout(() => this.dismiss(toast), DISPLAY_TIME);
  }
}
