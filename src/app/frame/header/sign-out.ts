import { inject } from '@angular/core';

import { DraftKeeper } from '../../messages/composer/draft-keeper';
import { SignOutQuestion } from '../../ui/dialogs/sign-out-question';

/**
 * Returns the question before signing out. It knows what this page has registered, and the message that an earlier page of
 * this tab has stored.
 */
export function signOutQuestion(): SignOutQuestion {
  inject(DraftKeeper);
  return inject(SignOutQuestion);
}
