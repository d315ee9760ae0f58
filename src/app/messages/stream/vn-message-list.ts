import { ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal } from '@angular/core';
import { mdiImageOutline, mdiPaperclip, mdiPencilOutline } from '@mdi/js';

import { MESSAGES } from '../../core/apps';
import { BoxSyncService } from '../../core/box-sync-service';
import { Broadcaster } from '../../core/broadcaster';
import type { CreateData } from '../../core/create-data';
import { noWriting } from '../../core/open-box';
import { TranslatePipe } from '../../startup/translate-pipe';
import type { MessageSearchSelection } from '../../stores/message-service';
import type { MessageChoice } from '../../stores/message-stream';
import { VnMessageStream } from '../../ui/message/vn-message-stream';
import { VnIcon } from '../../ui/vn-icon';
import { VnNoWriting } from '../../ui/vn-no-writing';
import { VnMessageSearch } from '../search/vn-message-search';

/** The messages of the open box and of all below it: at the user's own level, of every box. */
@Component({
  selector: 'vn-message-list',
  imports: [TranslatePipe, VnIcon, VnMessageSearch, VnMessageStream, VnNoWriting],
  templateUrl: './vn-message-list.html',
  styleUrl: './vn-message-list.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMessageList {
  private readonly broadcaster = inject(Broadcaster);
  private readonly box = inject(BoxSyncService).value;

  /** Shown in place of the open app, which else tells why nothing can be written here. */
  readonly isMain = input.required<boolean>();

  /** A box that is merely refreshed is no other one. */
  private readonly objid = computed(() => this.box()?.objid);
  /** What they are searched for. Another box begins without. */
  protected readonly selection = linkedSignal<unknown, MessageSearchSelection | undefined>({
    source: this.objid,
    computation: () => undefined,
  });
  protected readonly choice = computed((): MessageChoice | undefined => {
    const id = this.objid();
    const selection = this.selection();
    return id === undefined ? undefined : { id, ...(selection && { selection }) };
  });

  /** A message may go to another box all the same. */
  protected readonly mayWrite = computed(() => !noWriting(this.box() ?? {}));
  protected readonly icons = {
    file: mdiPaperclip,
    picture: mdiImageOutline,
    write: mdiPencilOutline,
  };

  protected write(tab?: CreateData['tab']): void {
    this.broadcaster.broadcast('APP_CREATE', { appId: MESSAGES, tab });
  }
}
