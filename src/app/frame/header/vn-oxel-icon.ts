import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { RouterLink } from '@angular/router';

import { AddressPipe } from '../../session/address-pipe';
import { TenantChoice } from '../../session/tenant-choice';
import { VnLogo } from '../../ui/vn-logo';

/** Whose client it is, and the way home. */
@Component({
  selector: 'vn-oxel-icon',
  imports: [AddressPipe, RouterLink, VnLogo],
  template: `<a [routerLink]="'vontrelApp' | address: {}"><vn-logo [of]="brand()" /></a>`,
  styles: `
    @use 'thumb' as *;

    :host {
      flex: none;
    }

    // In a narrow place, the sign without the name. Its last letter reaches a little beyond its room.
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
  protected readonly brand = inject(TenantChoice).brand;
}
