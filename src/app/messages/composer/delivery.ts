import { inject } from '@angular/core';

import { sameId } from '../../core/ids';
import { Auth } from '../../session/auth';
import { isRefusal } from '../../session/failure-styles';
import { MessageService, NewMessage } from '../../stores/message-service';

/** An attempt of which nobody knows how it ended: what was sent, and the newest message from before. */
export interface Doubt {
  readonly message: string;
  readonly since: string;
}

/** Brings a message to the service once. That no answer came back does not mean that it did not arrive. */
export class Delivery {
  private readonly messageService = inject(MessageService);
  private readonly user = inject(Auth).user;
  private newest?: string;

  doubt?: Doubt;

  constructor() {
    // Without it nothing can be told of a lost answer, and the message counts as not sent.
    void this.messageService.get({ per_page: 1 }).then(
      ([newest]) => (this.newest = newest?.id ?? '0'),
      () => undefined,
    );
  }

  async send(message: NewMessage): Promise<void> {
    const { objid, to, content, extradata } = message;
    const told = JSON.stringify([objid, to.map(({ id }) => id), content, extradata]);
    if (this.doubt?.message !== told) {
      this.doubt = this.newest ? { message: told, since: this.newest } : undefined;
    } else if (await this.hasArrived(message)) {
      return;
    }
    try {
      await this.messageService.sendStreamMsg(message);
    } catch (failure) {
      if (isRefusal(failure) && !failure.unanswered) {
        this.doubt = undefined;
      } else if (await this.hasArrived(message).catch(() => false)) {
        return;
      }
      throw failure;
    }
  }

  private async hasArrived({ objid, content }: NewMessage): Promise<boolean> {
    if (!this.doubt) {
      return false;
    }
    const rows = await this.messageService.get({ id: objid, last_id: this.doubt.since, reverse: true });
    return rows.some(
      (row) => row.content === content && sameId(row.objid, objid) && sameId(row.author_id, this.user()?.id),
    );
  }
}
