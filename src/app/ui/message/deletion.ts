import { ElementRef, inject } from '@angular/core';

import { Sending } from '../../core/sending';
import { Translations } from '../../startup/translations';
import { DialogBoxService } from '../dialogs/dialog-box-service';
import { focusBeside } from '../focus-beside';
import { say } from '../say';

/** Deletes a message or a reply, once the user has confirmed it. */
export class Deletion {
  private readonly card = inject<ElementRef<Element>>(ElementRef).nativeElement;
  private readonly dialogBoxService = inject(DialogBoxService);
  /** Shows failures in a dialog, unless the user is asked again. */
  private readonly sending = new Sending(
    ({ error, changes }) => void (changes || this.dialogBoxService.showError(error)),
  );
  private readonly translations = inject(Translations);

  readonly underWay = this.sending.underWay;

  async ask(remove: () => Promise<void>): Promise<void> {
    const question = this.translations.get('PHRASE.LABEL_299');
    let message = question;
    while (await this.confirm(message)) {
      const moveFocus = focusBeside(this.card);
      await this.sending.run(async () => {
        await remove();
        say(this.translations.get('MISC.DELETED'));
      });
      await moveFocus();
      const [changed] = this.sending.failure()?.changes ?? [];
      if (!changed) {
        return;
      }
      // The text was edited on another device. Ask again, now with the text that would be deleted.
      message = `${this.sending.failure()!.error}\n\n«${String(changed.now)}»\n\n${question}`;
      this.sending.forgive();
    }
  }

  private confirm(message: string): Promise<unknown> {
    return this.dialogBoxService.showGenericDialog({
      title: this.translations.get('INSIDE_PAGE.ORGANIZATIONS.REGISTER_WIZARD.CONFIRMATION'),
      message,
      destructive: true,
    });
  }
}
