import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { RouterLink, RouterOutlet } from '@angular/router';

import { AddressPipe } from '../session/address-pipe';
import { Auth } from '../session/auth';
import { LegalPages } from '../session/legal-pages';
import { otherWindows } from '../session/other-windows';
import { StateRouter } from '../session/state-router';
import { TenantChoice } from '../session/tenant-choice';
import { TranslatePipe } from '../startup/translate-pipe';
import { VnHeader } from './header/vn-header';

/** Frame of all wizards, some of which start without an account. */
@Component({
  selector: 'vn-wizard-frame',
  imports: [AddressPipe, RouterLink, RouterOutlet, TranslatePipe, VnHeader],
  // The login page has a similar footer. It is not shared, since that would add to the code that the login page has to
  // load.
  template: `
    <vn-header />
    <main><router-outlet /></main>
    <footer>
      <a [href]="legal().terms" target="_blank" rel="noopener">{{ 'PHRASE.LABEL_263' | translate }}</a>
      <a [href]="legal().privacy" target="_blank" rel="noopener">{{ 'PHRASE.LABEL_265' | translate }}</a>
      <a [routerLink]="'vontrelHome' | address: { home: 'contact' }">{{ 'HEADER.CONTACT' | translate }}</a>
    </footer>
  `,
  styleUrl: './vn-wizard-frame.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnWizardFrame {
  private readonly legalPages = inject(LegalPages);
  private readonly brand = inject(TenantChoice).brand;

  protected readonly legal = computed(() => this.legalPages.of(this.brand()));

  constructor() {
    const auth = inject(Auth);
    const stateRouter = inject(StateRouter);
    // Signing out in another window also signs out here.
    otherWindows()
      .pipe(takeUntilDestroyed())
      .subscribe(() => {
        if (auth.user() && !auth.isLoggedIn()) {
          void stateRouter.go('vontrelLogout', {});
        }
      });
  }
}
