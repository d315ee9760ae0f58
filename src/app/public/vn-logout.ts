import { ChangeDetectionStrategy, Component, inject } from '@angular/core';

import { Auth } from '../session/auth';

/**
 * Empty page that is open while a session ends. No view is left that could display or request the user's data while it
 * is being cleared.
 */
@Component({ selector: 'vn-logout', template: '', changeDetection: ChangeDetectionStrategy.OnPush })
export class VnLogout {
  constructor() {
    void inject(Auth).logOut();
  }
}
