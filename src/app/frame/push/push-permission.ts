import { Injectable, inject } from '@angular/core';

import { PUSHES_OFFERED } from '../../session/pushes';
import { Translations } from '../../startup/translations';
import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';
import { isWriting } from '../../ui/is-writing';

/**
 * Time in milliseconds in which no user can read and answer a question. A faster answer means that the browser has
 * blocked the question.
 */
const QUICKEST_ANSWER = 300;

/** Asks once for the permission to show notifications. Declining or closing the question counts as an answer. */
@Injectable({ providedIn: 'root' })
export class PushPermission {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly translations = inject(Translations);

  async isGiven(): Promise<boolean> {
    if (!('serviceWorker' in navigator && 'PushManager' in window && 'Notification' in window)) {
      return false;
    }
    if (Notification.permission === 'default' && !localStorage.getItem(PUSHES_OFFERED)) {
      await this.ask();
    }
    const { state } = await navigator.permissions.query({ name: 'notifications' });
    return state === 'granted';
  }

  private async ask(): Promise<void> {
    const askedAt = performance.now();
    await Notification.requestPermission();
    if (Notification.permission !== 'default') {
      return;
    }
    const needsTap = performance.now() - askedAt < QUICKEST_ANSWER;
    if (needsTap && (isWriting() || this.dialogBoxService.isOpen())) {
      // Ask another time: the user is typing, or has a dialog open.
      return;
    }
    localStorage.setItem(PUSHES_OFFERED, 'true');
    if (needsTap && (await this.isTapped())) {
      await Notification.requestPermission();
    }
  }

  /** Asks in a dialog of our own first, since some browsers display their question only after a click. */
  private async isTapped(): Promise<boolean> {
    const answer = await this.dialogBoxService.showGenericDialog({
      title: this.translations.get('MISC.PUSH_TITLE'),
      message: this.translations.get('MISC.PUSH_OFFER'),
      okLabel: this.translations.get('MISC.PUSH_ACCEPT'),
      cancelLabel: this.translations.get('MISC.PUSH_DECLINE'),
    });
    return answer === true;
  }
}
