import { inject } from '@angular/core';

import { DraftKeeper } from '../../messages/composer/draft-keeper';
import { SignOutQuestion } from '../../ui/dialogs/sign-out-question';

/**
 * Returns the question before signing out. `DraftKeeper` has to exist, so that the question also names a stored draft of a
 * message, even if the composer was never opened.
 */
export function signOutQuestion(): SignOutQuestion {
  inject(DraftKeeper);
  return inject(SignOutQuestion);
}
