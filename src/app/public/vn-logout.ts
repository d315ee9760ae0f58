import { ChangeDetectionStrategy, Component, inject } from '@angular/core';

import { Auth } from '../session/auth';
import { TranslatePipe } from '../startup/translate-pipe';

/** Page that is open while a session ends. No other view is left that could display or request the user's data. */
@Component({
  selector: 'vn-logout',
  imports: [TranslatePipe],
  template: `<progress [attr.aria-label]="'VERBS.LOADING' | translate"></progress>`,
  styleUrl: './vn-logout.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnLogout {
  constructor() {
    void inject(Auth).logOut();
  }
}
