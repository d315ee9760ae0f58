import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';

import type { Message } from '../../../contract/messages';
import { isSame } from '../../core/beside-others';
import { sameId } from '../../core/ids';
import { MessageSyncService } from '../../core/message-sync-service';
import { CreateOnce } from '../../core/once';
import { Auth } from '../../session/auth';
import { Translations } from '../../startup/translations';
import { BoxRefresh, isMemberQuotaReached } from '../../stores/box-refresh';
import { Extradata, MESSAGES_PER_PAGE, MessageService, NewMessage } from '../../stores/message-service';
import { ToasterService } from '../../ui/toaster-service';

/** Sends a message exactly once, even if a response gets lost and the user tries again. */
export class Delivery {
  private readonly boxRefresh = inject(BoxRefresh);
  private readonly messageService = inject(MessageService);
  private readonly messageSyncService = inject(MessageSyncService);
  private readonly toasterService = inject(ToasterService);
  private readonly translations = inject(Translations);
  private readonly user = inject(Auth).user;

  readonly once = new CreateOnce<Message>((since) =>
    this.messageService.get(
      since
        ? { last_id: String(since), reverse: true }
        : { per_page: since === undefined ? 1 : MESSAGES_PER_PAGE },
    ),
  );

  constructor() {
    this.messageSyncService
      .on('newMessage')
      .pipe(takeUntilDestroyed())
      .subscribe(({ user_id }) => {
        // If the user has sent this message, perhaps from another window, look up the latest message id again.
        // Otherwise it could be mistaken for the next message, should the response to that one get lost.
        if (sameId(user_id, this.user()?.id)) {
          this.once.lookAhead();
        }
      });
  }

  /**
   * Sends a message and returns it. `storeDraft` is called right before the request: if the page closes after that,
   * nobody knows whether the message has arrived. `latest` returns fields of the attachment that expire soon.
   */
  async send(
    message: NewMessage,
    latest: (extradata: Extradata) => Promise<Partial<Extradata>>,
    storeDraft: () => void,
  ): Promise<Partial<Message>> {
    const { extradata } = message;
    const corrected = await this.correct(message);
    if (corrected) {
      return corrected;
    }
    return this.once.run(
      identityOf(message),
      async (checkSession) => {
        const complete = { ...extradata, ...(await latest(extradata)) };
        checkSession();
        storeDraft();
        return this.post({ ...message, extradata: complete });
      },
      (row) => this.isMessage(row, message),
    );
  }

  /**
   * Corrects a message whose first attempt got no response, if the user has changed the text since. If that attempt did
   * arrive, its message gets the new text and is returned; otherwise the result is `undefined`.
   */
  private async correct(message: NewMessage): Promise<Message | undefined> {
    const { doubt } = this.once;
    const sent: ReturnType<typeof identityOf> = doubt && JSON.parse(doubt.what);
    const before = { ...message, content: sent?.[2] };
    if (before.content === message.content || JSON.stringify(identityOf(before)) !== doubt?.what) {
      return undefined;
    }
    const isIt = (row: Message) => this.isMessage(row, before);
    const found = await this.once.run(sent, async () => undefined, isIt);
    if (found) {
      await this.messageService.update(found.id, message.content);
      this.messageSyncService.broadcast('messageChanged', { id: found.id, content: message.content });
    }
    return found;
  }

  /**
   * Sends the message. Reloads the open box if the service accepts the message, but reports that the plan's limit of
   * members is reached.
   */
  private async post(message: NewMessage): Promise<Partial<Message>> {
    const writer = this.user()?.id;
    const { sent, remark } = await this.messageService.sendStreamMsg(message);
    if (remark?.notification && this.user()?.id === writer) {
      this.toasterService.news(this.translations.get('MISC.MESSAGE'), remark.notification);
    }
    if (isMemberQuotaReached(remark)) {
      void this.boxRefresh.refresh();
    }
    return sent;
  }

  /**
   * Whether `row` is the given message. Groups are compared as well, since the same text may have been sent to other
   * groups from another window. The service tells only their names.
   */
  private async isMessage(row: Message, { objid, to, content, extracontent }: NewMessage): Promise<boolean> {
    if (
      !isSame(row.content, content) ||
      row.extratype !== extracontent ||
      row.objid !== objid ||
      row.author_id !== this.user()?.id
    ) {
      return false;
    }
    const names = await this.messageService.getContentSharedWithGroups(row.id, 'get-rel-groups');
    return JSON.stringify(names.sort()) === JSON.stringify(to.map(({ name }) => name).sort());
  }
}

/** The fields that identify a message. Attempts that agree in all of them count as the same message. */
const identityOf = ({ objid, to, content, extradata }: NewMessage) =>
  [objid, to.map(({ id }) => id), content, extradata] as const;
