/*
 * Wraps the brand's logo in a router link, whose address the pipe builds from a state name without
 * parameters. The link clips what doesn't fit, while the logo refuses to shrink, so a narrow link
 * cuts the logo off instead of squeezing it.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { RouterLink } from '@angular/router';

import { AddressPipe } from '../session/address-pipe';
import { TenantChoice } from '../session/tenant-choice';
import { VnLogo } from './vn-logo';

/** Logo of the brand, which links to the start page. */
@Component({
  selector: 'vn-oxel-icon',
  imports: [AddressPipe, RouterLink, VnLogo],
  template: `<a [routerLink]="'vontrelApp' | address: {}"><vn-logo [of]="brand()" /></a>`,
  styles: `
    @use 'thumb' as *;

    :host {
      flex: none;
    }

    // Narrow windows clip the name of the brand, so that only the logo's symbol is visible. The margin keeps the last
    // letter of the name from being clipped in wide windows.
    a {
      display: flex;
      overflow: clip;
      overflow-clip-margin: 4px;
      border-radius: var(--mat-sys-corner-small);
      text-decoration: none;

      @include thumb-sized;
    }

    vn-logo {
      flex: none;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnOxelIcon {
  /**
   * Taken over uncalled: the template calls it while rendering, so the brand isn't fixed at
   * construction.
   */
  protected readonly brand = inject(TenantChoice).brand;
}
