import { ChangeDetectionStrategy, Component, inject, output } from '@angular/core';
import { mdiApple, mdiGooglePlay } from '@mdi/js';
import { encode } from 'uqr';

import { ENVIRONMENT_GLOBALS } from '../../startup/environment-globals';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnDialog } from '../../ui/dialogs/vn-dialog';
import { VnIcon } from '../../ui/vn-icon';

/** Dialog with links to the phone app, and QR codes of them to scan with a phone. */
@Component({
  selector: 'vn-app-invite',
  imports: [TranslatePipe, VnDialog, VnIcon],
  templateUrl: './vn-app-invite.html',
  styleUrl: './vn-app-invite.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnAppInvite {
  private readonly settings = inject(ENVIRONMENT_GLOBALS);

  readonly closed = output<void>();

  protected readonly stores = [
    { name: 'App Store', icon: mdiApple, address: this.settings.APP_STORE_URL },
    { name: 'Google Play', icon: mdiGooglePlay, address: this.settings.GOOGLE_PLAY_URL },
  ]
    .filter((store) => store.address)
    .map((store) => ({ ...store, code: codeFor(store.address) }));
}

/** Returns a QR code as a single SVG path, with a square for every dark module. */
function codeFor(address: string): { size: number; path: string } {
  const { data, size } = encode(address);
  const path = data.flatMap((row, y) => row.map((dark, x) => (dark ? `M${x} ${y}h1v1h-1z` : ''))).join('');
  return { size, path };
}
