import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { RouterLink, RouterOutlet } from '@angular/router';
import { mdiLogout } from '@mdi/js';

import { DialogBoxService } from '../core/dialog-box-service';
import { AddressPipe } from '../session/address-pipe';
import { Auth } from '../session/auth';
import { TenantChoice } from '../session/tenant-choice';
import { TranslatePipe } from '../startup/translate-pipe';
import { VnAvatar } from '../ui/vn-avatar';
import { VnIcon } from '../ui/vn-icon';
import { VnLanguageSwitch } from '../ui/vn-language-switch';
import { VnLogo } from '../ui/vn-logo';

/** The frame of every signed-in screen. Its places are named in its styles; an empty one takes no room. */
@Component({
  selector: 'vn-layout',
  imports: [AddressPipe, RouterLink, RouterOutlet, TranslatePipe, VnAvatar, VnIcon, VnLanguageSwitch, VnLogo],
  templateUrl: './vn-layout.html',
  styleUrl: './vn-layout.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnLayout {
  protected readonly user = inject(Auth).user;
  protected readonly brand = inject(TenantChoice).brand;
  protected readonly logout = mdiLogout;

  constructor() {
    if (this.user()?.show_consent_info?.value === 1) {
      inject(DialogBoxService).showGenericConsentDialog();
    }
  }
}
