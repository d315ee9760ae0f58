import { ChangeDetectionStrategy, Component } from '@angular/core';
import { RouterLink } from '@angular/router';

import { AddressPipe } from '../session/address-pipe';
import { TranslatePipe } from '../startup/translate-pipe';

/** Stands in for a screen that this client does not have yet. */
@Component({
  selector: 'vn-not-built',
  imports: [AddressPipe, RouterLink, TranslatePipe],
  template: `
    <p>{{ 'MISC.NOT_BUILT' | translate }}</p>
    <a class="vn-button" [routerLink]="'vontrelApp' | address: {}">{{ 'MISC.BACK_HOME' | translate }}</a>
  `,
  styles: `
    :host {
      display: grid;
      flex: 1;
      align-content: center;
      justify-items: center;
      gap: 1.5rem;
      min-height: 20rem;
      padding: 2rem;
      text-align: center;
    }

    p {
      margin: 0;
      font: var(--mat-sys-headline-small);
      text-wrap: balance;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnNotBuilt {}
