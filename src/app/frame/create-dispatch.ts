import { Injectable, computed, effect, inject, untracked } from '@angular/core';

import { MY_OXELS } from '../core/apps';
import { Broadcaster } from '../core/broadcaster';
import type { CreateData } from '../core/create-data';
import { creationWith } from '../core/creations';
import { TenantChoice } from '../session/tenant-choice';
import { DialogBoxService } from '../ui/dialogs/dialog-box-service';
import { focusBeside } from '../ui/focus-beside';
import { AppOpening } from './app-opening';
import { editors } from './editors';

/** Every "create" and "add" of the client ends here. */
@Injectable({ providedIn: 'root' })
export class CreateDispatch {
  private readonly appOpening = inject(AppOpening);
  private readonly dialogBoxService = inject(DialogBoxService);

  constructor() {
    inject(Broadcaster)
      .on('APP_CREATE')
      .subscribe(({ appId, ...data }) => void this.statusCreate(appId, data));
    const { isUnderWay } = inject(TenantChoice);
    // What is created may belong to the customer that the same address names.
    const toCreate = computed(() => (isUnderWay() ? undefined : this.appOpening.toCreate()));
    effect(() => {
      const wanted = toCreate();
      if (wanted !== undefined) {
        // An address leads to the form itself. Only where an Oxel belongs has to be asked all the same.
        untracked(() => void this.statusCreate(wanted, { isForced: wanted !== MY_OXELS }));
      }
    });
  }

  async statusCreate(appId: number, data: CreateData = {}): Promise<void> {
    const { isLeavingBox, page } = this.appOpening;
    if (isLeavingBox()) {
      return;
    }
    // The way to the very first one is gone with it.
    const goOn = focusBeside();
    // A click that comes before the page is open waits for the page, instead of being lost.
    if (!page.underWay() || (await this.appOpening.comes())) {
      await this.dialogBoxService.open(editors[appId], {
        data: { tab: creationWith(appId)?.composerTab, ...data },
      });
      await goOn();
    }
  }
}
