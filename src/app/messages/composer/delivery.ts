import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';

import type { UploadedFile } from '../../../contract/attachments';
import type { Group } from '../../../contract/groups';
import type { Message } from '../../../contract/messages';
import type { NoteValues } from '../../../contract/notes';
import { readTime } from '../../core/dates';
import { sameId } from '../../core/ids';
import { Normalize, isSame } from '../../core/merge-changes';
import { MessageSyncService } from '../../core/message-sync-service';
import { CreateOnce } from '../../core/once';
import { Auth } from '../../session/auth';
import { decoded } from '../../session/decoded';
import { Translations } from '../../startup/translations';
import { BoxRefresh, isMemberQuotaReached } from '../../stores/box-refresh';
import { Extradata, MESSAGES_PER_PAGE, MessageService, NewMessage } from '../../stores/message-service';
import { firstWords } from '../../ui/text/truncate-pipe';
import { ToasterService } from '../../ui/toaster-service';
import { DraftKeeper } from './draft-keeper';

/** What a user has written in a message, and to whom. */
export interface SentValues extends Pick<NewMessage, 'objid' | 'content' | 'extracontent' | 'extradata'> {
  /** Id of the draft. */
  readonly id: string;
  readonly groups: readonly Pick<Group, 'id' | 'name'>[];
}

/** What the user has typed, without the ending that asks the service to send emails as well. */
export const textOf = ({ content }: SentValues): string => content.replace(/ @mail$/, '');

/** Sends a message exactly once, even if a response gets lost and the user tries again. */
export class Delivery {
  private readonly boxRefresh = inject(BoxRefresh);
  private readonly draftKeeper = inject(DraftKeeper);
  private readonly messageService = inject(MessageService);
  private readonly messageSyncService = inject(MessageSyncService);
  private readonly toasterService = inject(ToasterService);
  private readonly translations = inject(Translations);
  private readonly user = inject(Auth).user;

  readonly once = new CreateOnce<SentValues, Message>(
    (since) =>
      this.messageService.get(
        since
          ? { last_id: String(since), reverse: true }
          : { per_page: since === undefined ? 1 : MESSAGES_PER_PAGE },
      ),
    (row, values) => this.isMessage(row, values),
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
   * Sends the message of a draft and returns it. `storeDraft` is called right before the request: if the page closes after
   * that, nobody knows whether the message has arrived. `latest` returns fields of the attachment that expire soon.
   */
  async send(
    id: string,
    message: NewMessage,
    latest: (extradata: Extradata) => Promise<Partial<Extradata>>,
    storeDraft: () => void,
  ): Promise<Partial<Message>> {
    const { objid, to, extracontent, extradata, content } = message;
    // The user may have ticked the same groups in another order.
    const groups = to.map(({ id, name }) => ({ id, name })).sort((one, other) => one.id - other.id);
    const sent = await this.once.runUncorrected<Partial<Message>>(
      { id, objid, groups, extracontent, extradata, content },
      async () => {
        const complete = { ...extradata, ...(await latest(extradata)) };
        storeDraft();
        return this.post({ ...message, extradata: complete });
      },
      (arrived) => {
        // The draft isn't sent yet if only its recipients or its attachment have changed since.
        if (arrived.id !== id) {
          this.draftKeeper.markSent(arrived.id);
        }
        return firstWords(textOf(arrived));
      },
    );
    this.draftKeeper.markSent(id);
    return sent;
  }

  /**
   * Sends the message. Reloads the open box if the service accepts the message, but reports that the plan's limit of
   * members is reached.
   */
  private async post(message: NewMessage): Promise<Partial<Message>> {
    const { sent, remark } = await this.messageService.sendStreamMsg(message);
    if (remark?.notification) {
      this.toasterService.news(this.translations.get('MISC.MESSAGE'), remark.notification);
    }
    if (isMemberQuotaReached(remark)) {
      void this.boxRefresh.refresh();
    }
    return sent;
  }

  /**
   * Whether `row` is the given message. Groups and attachments are compared as well, since the same text may have been
   * sent from another window, to other groups or with another file. The service tells only the names of the groups.
   */
  private async isMessage(
    row: Message,
    { objid, groups, content, extracontent, extradata }: SentValues,
  ): Promise<boolean> {
    if (
      !isSame(row.content, content) ||
      row.extratype !== extracontent ||
      row.objid !== objid ||
      row.author_id !== this.user()?.id ||
      !hasAttached(row, extradata)
    ) {
      return false;
    }
    const names = await this.messageService.getContentSharedWithGroups(row.id, 'get-rel-groups');
    const [told, chosen] = [names, groups.map(({ name }) => name)].map((each) => each.map(decoded).sort());
    return JSON.stringify(told) === JSON.stringify(chosen);
  }
}

/**
 * What the service tells about an attachment in the fields of the request, and how it is compared. The type requires all
 * fields of a note except its formatted text.
 */
const ATTACHED = {
  title: undefined,
  filename: undefined,
  descr: undefined,
  start: (time) => readTime(String(time)).getTime(),
} satisfies Record<string, Normalize | undefined> & Record<Exclude<keyof NoteValues, 'content'>, unknown>;

/**
 * Whether a message has the attachment that was sent, or the first of several. The service fills in empty titles and names,
 * and may rename pictures.
 */
function hasAttached({ attachments }: Message, extradata: Extradata): boolean {
  const [document] = extradata.type === 'internal' ? (extradata['attachments'] as UploadedFile[]) : [];
  const sent: Record<string, unknown> = { ...document, ...extradata };
  const isIt = (stored: Record<string, unknown>) =>
    Object.entries(ATTACHED).every(
      ([name, normalize]) => !sent[name] || !stored[name] || isSame(sent[name], stored[name], normalize),
    );
  return attachments.length === 0 || attachments.some((stored) => isIt({ ...stored }));
}
