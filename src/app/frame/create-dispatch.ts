import { Injectable, effect, inject, untracked } from '@angular/core';

import { Appdatasynch } from '../core/appdatasynch';
import { MESSAGES } from '../core/apps';
import { WidgetMetadataService } from '../core/widget-metadata-service';
import { ApplicationEvents } from '../session/session-events';
import { DialogBoxService } from '../ui/dialogs/dialog-box-service';
import { AppOpening } from './app-opening';
import type { CreateData } from './editors';

/** What a message is written for the sake of: content reaches a box as the attachment of a message. */
const composerTabs: Record<number, CreateData['tab']> = {
  4: 'image',
  5: 'blogging',
  6: 'tasks',
  7: 'internal',
  8: 'planner',
};

/** Every "create" and "add" of the client ends here: the open app decides what is created. */
@Injectable({ providedIn: 'root' })
export class CreateDispatch {
  private readonly appOpening = inject(AppOpening);
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly widgetMetadataService = inject(WidgetMetadataService);

  constructor() {
    inject(ApplicationEvents)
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
    const tab = composerTabs[appId];
    const editor =
      appId === MESSAGES || tab ? 'message' : this.widgetMetadataService.getAppById(appId)?.editController;
    void this.dialogBoxService.showEditor(editor, { tab, ...data });
  }
}
