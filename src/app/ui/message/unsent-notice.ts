import { inject } from '@angular/core';

import { Auth } from '../../session/auth';
import { TextKey, Translations } from '../../startup/translations';
import { DialogBoxService } from '../dialogs/dialog-box-service';
import { isWriting } from '../is-writing';
import { named } from '../text/truncate-pipe';

interface Unsent {
  readonly kind: TextKey;
  readonly text: string;
  readonly error: string;
  /** Tells where the text waits. */
  readonly where: string;
  /** Whether the user sees the failure, or has gone on with the text since. */
  readonly isKnown: () => boolean;
}

/** Returns a function that shows why a text wasn't sent, and where it waits, unless the user sees that in its form. */
export function unsentNotice(): (unsent: Unsent) => Promise<void> {
  const dialogBoxService = inject(DialogBoxService);
  const translations = inject(Translations);
  const user = inject(Auth).user;
  return async ({ kind, text, error, where, isKnown }) => {
    const author = user()?.id;
    // The dialog takes the focus. It would swallow what the user is typing, and the next space would close it unread.
    while (!isKnown() && isWriting()) {
      await new Promise((resolve) => setTimeout(resolve, 1000));
    }
    if (!isKnown() && user()?.id === author) {
      await dialogBoxService.showError([named(translations.get(kind), text), error, where].join('\n'));
    }
  };
}
