import { Injectable, effect, inject, untracked } from '@angular/core';

import { Appdatasynch } from '../core/appdatasynch';
import { Broadcaster } from '../core/broadcaster';
import type { CreateData } from '../core/create-data';
import { WidgetMetadataService } from '../core/widget-metadata-service';
import { DialogBoxService } from '../ui/dialogs/dialog-box-service';
import { focusBeside } from '../ui/focus-beside';
import { AppOpening } from './app-opening';
import { editors } from './editors';

/** Every "create" and "add" of the client ends here: the app decides what is created. */
@Injectable({ providedIn: 'root' })
export class CreateDispatch {
  private readonly appOpening = inject(AppOpening);
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly widgetMetadataService = inject(WidgetMetadataService);

  constructor() {
    inject(Broadcaster)
      .on('APP_CREATE')
      .subscribe(({ appId, ...data }) => this.statusCreate(appId, data));
    // An address may ask for it too, once it has been opened.
    const openApp = inject(Appdatasynch).value;
    effect(() => {
      if (this.appOpening.page.answer()?.isToCreate) {
        untracked(() => this.statusCreate(openApp()!.app.id));
      }
    });
  }

  statusCreate(appId: number, data: CreateData = {}): void {
    // The box on the screen is being left: nothing may land in it any more.
    if (this.appOpening.page.underWay()) {
      return;
    }
    const { editController, composerTab: tab } = this.widgetMetadataService.getAppById(appId) ?? {};
    const editor = editController && editors[editController];
    if (editor) {
      // The way to the very first one is gone with it.
      const goOn = focusBeside();
      void this.dialogBoxService.open(editor, { data: { tab, ...data } }).then(goOn);
    } else {
      void this.dialogBoxService.showNotBuilt();
    }
  }
}
