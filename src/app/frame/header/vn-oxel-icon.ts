/*
 * Wraps the logo in a link to the state vontrelApp, without parameters. The address pipe turns the
 * state into a URL for the router. The link clips the logo, which therefore must not shrink: with
 * flex it would be squeezed instead of cut.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { RouterLink } from '@angular/router';

import { AddressPipe } from '../../session/address-pipe';
import { TenantChoice } from '../../session/tenant-choice';
import { VnLogo } from '../../ui/vn-logo';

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

    // In a narrow place, only the symbol of the logo is visible. The clip margin is for its last letter, which is
    // slightly too wide.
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
   * A signal, so the logo follows when the brand changes.
   */
  protected readonly brand = inject(TenantChoice).brand;
}
