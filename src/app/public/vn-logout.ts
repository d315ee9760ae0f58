import { ChangeDetectionStrategy, Component, inject } from '@angular/core';

import { Auth } from '../session/auth';

/**
 * Stands between the signed-in screens and the login page: no screen is left that would still show, or
 * ask for, what the session held while it is emptied.
 */
@Component({ selector: 'vn-logout', template: '', changeDetection: ChangeDetectionStrategy.OnPush })
export class VnLogout {
  constructor() {
    void inject(Auth).logOut();
  }
}
