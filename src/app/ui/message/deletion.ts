import { ElementRef, inject } from '@angular/core';

import { Translations } from '../../startup/translations';
import { DialogBoxService } from '../dialogs/dialog-box-service';
import { noticedSending } from '../dialogs/noticed-sending';
import { focusBeside } from '../focus-beside';

/** Deletes a message or a reply, once the user has confirmed it. */
export class Deletion {
  private readonly card = inject<ElementRef<Element>>(ElementRef).nativeElement;
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly sending = noticedSending();
  private readonly translations = inject(Translations);

  readonly underWay = this.sending.underWay;

  async ask(remove: () => Promise<void>): Promise<void> {
    const answer = await this.dialogBoxService.showGenericDialog({
      title: this.translations.get('INSIDE_PAGE.ORGANIZATIONS.REGISTER_WIZARD.CONFIRMATION'),
      message: this.translations.get('PHRASE.LABEL_299'),
      destructive: true,
    });
    if (answer) {
      const moveFocus = focusBeside(this.card);
      await this.sending.run(remove);
      await moveFocus();
    }
  }
}
