import { ChangeDetectionStrategy, Component, inject, model, output } from '@angular/core';
import { mdiArrowCollapse, mdiArrowExpand, mdiChevronDoubleRight } from '@mdi/js';

import type { Message } from '../../../contract/records';
import { followBox } from '../../core/follow-box';
import { Loading } from '../../core/loading';
import { TranslatePipe } from '../../startup/translate-pipe';
import { MessageService } from '../../stores/message-service';
import { MsgSynchronizer } from '../../stores/msg-synchronizer';
import { VnIcon } from '../../ui/vn-icon';
import { VnLoading } from '../../ui/vn-loading';
import { VnMessageRow } from '../../ui/vn-message-row';

const PER_PAGE = 15;

/** What was written last in the open box and below it; at the user's own level, everywhere. */
@Component({
  selector: 'vn-message-panel',
  imports: [TranslatePipe, VnIcon, VnLoading, VnMessageRow],
  templateUrl: './vn-message-panel.html',
  styleUrl: './vn-message-panel.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'complementary', 'aria-labelledby': 'vn-message-panel-title' },
})
export class VnMessagePanel {
  private readonly messageService = inject(MessageService);
  private readonly msgSynchronizer = inject(MsgSynchronizer);

  readonly fullscreen = model.required<boolean>();
  readonly collapsed = output();

  protected readonly loading = new Loading<Message[]>();
  protected readonly messages = this.msgSynchronizer.items;
  protected readonly icons = {
    collapse: mdiChevronDoubleRight,
    fullscreen: mdiArrowExpand,
    endFullscreen: mdiArrowCollapse,
  };

  constructor() {
    followBox((objid) => this.load(objid));
  }

  private load(objid: number | '' | undefined): void {
    this.loading.clear();
    if (objid === undefined) {
      return;
    }
    void this.loading.ask(async (left) => {
      const messages = await this.messageService.get({ id: objid, per_page: PER_PAGE });
      if (!left.aborted) {
        this.msgSynchronizer.setInitialArray(messages);
      }
      return messages;
    });
  }
}
