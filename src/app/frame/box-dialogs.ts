/*
 * Turns each `BOX_DIALOG` event into a dialog that is loaded on demand. The constructor
 * subscribes, so nothing listens until this service has been injected somewhere.
 */
import { Injectable, inject } from '@angular/core';

import { BoxDialogRequest, Broadcaster } from '../core/broadcaster';
import { DialogBoxService } from '../ui/dialogs/dialog-box-service';

/** Opens the dialogs of a box's menu. The cards of boxes request them by the event `BOX_DIALOG`. */
@Injectable({ providedIn: 'root' })
export class BoxDialogs {
  private readonly dialogBoxService = inject(DialogBoxService);

  constructor() {
    inject(Broadcaster)
      .on('BOX_DIALOG')
      .subscribe((request) => this.open(request));
  }

  private open({ dialog, box }: BoxDialogRequest): void {
    if (dialog === 'edit') {
      // The import runs only when the loader is called, which keeps the editor's code out of the
      // initial download.
      const load = () => import('../navigation/editor/vn-box-editor').then((m) => m.VnBoxEditor);
      void this.dialogBoxService.open(load, { box });
    } else if (dialog === 'options') {
      const load = () => import('../navigation/editor/vn-box-options').then((m) => m.VnBoxOptions);
      void this.dialogBoxService.open(load, { box });
    } else if (box.placetype === 'context') {
      // Any other request is for moving, which works for boxes of the type `context` only; for
      // another `placetype` no dialog opens. This dialog takes the box as `context`, not `box`.
      const load = () => import('../navigation/moving/vn-move-context').then((m) => m.VnMoveContext);
      void this.dialogBoxService.open(load, { context: box });
    }
  }
}
