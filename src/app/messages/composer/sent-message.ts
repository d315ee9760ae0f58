import { Injectable, inject } from '@angular/core';

import { BoxSyncService } from '../../core/box-sync-service';
import { MessageSyncService } from '../../core/message-sync-service';
import { Auth } from '../../session/auth';
import { StateRouter } from '../../session/state-router';
import { Translations } from '../../startup/translations';
import type { AnyBox } from '../../stores/box-levels';
import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';
import { say } from '../../ui/say';
import { ToasterService } from '../../ui/toaster-service';

/** Shows the user a message that was just sent, or offers to open its context. */
@Injectable({ providedIn: 'root' })
export class SentMessage {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly messageSyncService = inject(MessageSyncService);
  private readonly stateRouter = inject(StateRouter);
  private readonly toasterService = inject(ToasterService);
  private readonly translations = inject(Translations);
  private readonly user = inject(Auth).user;
  private readonly openBox = inject(BoxSyncService).value;

  /**
   * Tells the user that the message was sent. Who sees the list of messages sees it there, so only screen readers say
   * it.
   */
  announce(): void {
    const text = this.translations.get('MISC.MESSAGE_SENT');
    if (document.querySelector('vn-message-list')?.getClientRects().length) {
      say(text);
    } else {
      this.toasterService.success(text);
    }
  }

  async follow(oxel: AnyBox, context: AnyBox): Promise<void> {
    if (this.isShown(oxel, context)) {
      // Make the list of messages load the new one. The service announces it as well, but that event is lost while the
      // live connection to the service is down.
      this.messageSyncService.broadcast('newMessage', {
        user_id: this.user()!.id,
        upper_contexts: [Number(this.openBox()?.objid)],
      });
      this.announce();
    } else if (await this.asksToGo(context)) {
      await this.stateRouter.go('vontrelApp.context.app', {
        type: 'context',
        uid: context.id,
        appname: 'list',
      });
    }
  }

  /**
   * Whether the open box is certain to list the message. A box lists its own messages and those of the contexts below
   * it.
   */
  private isShown(oxel: AnyBox, context: AnyBox): boolean {
    const { objid, parentid, realPlaceId } = this.openBox() ?? {};
    return !objid || objid === context.id || (!parentid && realPlaceId === oxel.id);
  }

  private async asksToGo({ name }: AnyBox): Promise<boolean> {
    const answer = await this.dialogBoxService.showGenericDialog({
      title: this.translations.get('PHRASE.ATTENTION'),
      message: `${this.translations.get('INSIDE_PAGE.MESSAGES.NAVIGATE_CONFIRM_MSG')} ${name}?`,
      okLabel: this.translations.get('INSIDE_PAGE.MESSAGES.NAVIGATE'),
      cancelLabel: this.translations.get('INSIDE_PAGE.MESSAGES.REMAIN'),
      showIcon: true,
    });
    return answer === true;
  }
}
