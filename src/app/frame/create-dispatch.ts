import { Injectable, effect, inject, untracked } from '@angular/core';

import { appAddress } from '../core/app-address';
import { Appdatasynch } from '../core/appdatasynch';
import { MY_OXELS } from '../core/apps';
import { BoxSyncService } from '../core/box-sync-service';
import { Broadcaster } from '../core/broadcaster';
import type { CreateData } from '../core/create-data';
import { CreateProposal } from '../core/create-proposal';
import { CreationId, creationWith } from '../core/creations';
import { StateRouter } from '../session/state-router';
import { TenantChoice } from '../session/tenant-choice';
import { DialogBoxService } from '../ui/dialogs/dialog-box-service';
import { AppOpening } from './app-opening';
import { editors } from './editors';

/** Opens the dialog that creates something, whether a button, an event or the URL has asked for it. */
@Injectable({ providedIn: 'root' })
export class CreateDispatch {
  private readonly appOpening = inject(AppOpening);
  private readonly createProposal = inject(CreateProposal);
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly openApp = inject(Appdatasynch).value;
  private readonly openBox = inject(BoxSyncService).value;
  private readonly stateRouter = inject(StateRouter);

  constructor() {
    inject(Broadcaster)
      .on('APP_CREATE')
      .subscribe(({ appId, ...data }) => void this.statusCreate(appId, data));
    const { isUnderWay } = inject(TenantChoice);
    // A URL opens its dialog only once, even if another brand starts to load afterwards.
    let asked: CreationId | undefined;
    effect(() => {
      const appId = this.appOpening.toCreate();
      // Wait until the organization that the URL names has loaded, since the new item may belong to it.
      if (appId === asked || (appId !== undefined && isUnderWay())) {
        return;
      }
      asked = appId;
      if (appId !== undefined) {
        untracked(() => void this.createByAddress(appId));
      }
    });
  }

  /** Opens the dialog for which the URL asks, and changes the URL afterwards: a reload or Back would open it again. */
  private async createByAddress(appId: CreationId): Promise<void> {
    // Skip the choice of a seller for a new course or product, since the URL leads directly to the form. A new Oxel
    // keeps its first step, in which the user may have to choose a brand or an organization.
    await this.statusCreate(appId, { isForced: appId !== MY_OXELS });
    if (this.appOpening.toCreate() === appId) {
      const address = appAddress(this.openBox()?.objid ?? '', this.openApp()?.app.uri);
      await this.stateRouter.replacePath(address);
    }
  }

  async statusCreate(appId: CreationId, data: CreateData = {}): Promise<void> {
    const { isLeavingBox, page } = this.appOpening;
    if (isLeavingBox()) {
      return;
    }
    const inputs = { data };
    const load = async () => {
      // If the page is still loading, wait for it instead of losing the click.
      if (page.underWay() && !(await this.appOpening.comes())) {
        return undefined;
      }
      const tab = creationWith(appId).composerTab;
      inputs.data = { tab, ...this.createProposal.for(appId), ...data };
      return editors[appId]();
    };
    await this.dialogBoxService.open(load, inputs);
  }
}
