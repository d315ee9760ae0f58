import { Injectable, inject } from '@angular/core';

import { SupportChat } from '../../session/support-chat';
import { ENVIRONMENT_GLOBALS } from '../../startup/environment-globals';
import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';

/** Offers the phone app for download. */
@Injectable({ providedIn: 'root' })
export class PhoneApp {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly settings = inject(ENVIRONMENT_GLOBALS);
  private readonly supportChat = inject(SupportChat);

  /** Whether the settings contain the URL of an app store. */
  readonly isOffered = Boolean(this.settings.APP_STORE_URL || this.settings.GOOGLE_PLAY_URL);

  offer(): void {
    this.supportChat.hide();
    void this.dialogBoxService.open(() => import('./vn-app-invite').then((m) => m.VnAppInvite));
  }
}
