import { inject } from '@angular/core';

import { TextKey, Translations } from '../../startup/translations';
import { named } from '../text/truncate-pipe';
import { ToasterService } from '../toaster-service';

interface Unsent {
  readonly kind: TextKey;
  readonly text: string;
  readonly error: string;
  /** Tells where the text waits. */
  readonly where: string;
}

/** Returns a function that shows why a text wasn't sent, and where it waits, after the user has left its form. */
export function unsentNotice(): (unsent: Unsent) => void {
  const toasterService = inject(ToasterService);
  const translations = inject(Translations);
  return ({ kind, text, error, where }) =>
    toasterService.lasting([named(translations.get(kind), text), error, where].join('\n'));
}
