import { inject } from '@angular/core';

import { sameId } from '../../core/ids';
import { Auth } from '../../session/auth';
import { isRefusal } from '../../session/failure-styles';
import { MessageService, NewMessage } from '../../stores/message-service';

const LATEST = 15;

/** Brings a message to the service once. That no answer came back does not mean that it did not arrive. */
export class Delivery {
  private readonly messageService = inject(MessageService);
  private readonly user = inject(Auth).user;

  /** The newest message before an attempt of which nobody knows how it ended. */
  since?: string;

  async send(message: NewMessage): Promise<void> {
    const isDoubtful = this.since !== undefined;
    this.since ??= this.messageService.newestKnown();
    if (isDoubtful && (await this.hasArrived(message))) {
      return;
    }
    try {
      await this.messageService.sendStreamMsg(message);
    } catch (failure) {
      if (isRefusal(failure) && !failure.unanswered) {
        this.since = undefined;
      } else if (await this.hasArrived(message).catch(() => false)) {
        return;
      }
      throw failure;
    }
  }

  private async hasArrived({ objid, content }: NewMessage): Promise<boolean> {
    const rows = await this.messageService.get({
      id: objid,
      per_page: LATEST,
      last_id: this.since,
      reverse: true,
    });
    return rows.some(
      (row) => row.content === content && sameId(row.objid, objid) && sameId(row.author_id, this.user()?.id),
    );
  }
}
