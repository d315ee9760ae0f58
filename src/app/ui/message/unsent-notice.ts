import { inject } from '@angular/core';

import { TextKey, Translations } from '../../startup/translations';
import { DialogBoxService } from '../dialogs/dialog-box-service';
import { named } from '../text/truncate-pipe';

/** Returns a function that shows why a text wasn't sent, and `where` it waits, after the user has left its form. */
export function unsentNotice(): (kind: TextKey, text: string, error: string, where: string) => void {
  const dialogBoxService = inject(DialogBoxService);
  const translations = inject(Translations);
  return (kind, text, error, where) =>
    void dialogBoxService.showError([named(translations.get(kind), text), error, where].join('\n'));
}
