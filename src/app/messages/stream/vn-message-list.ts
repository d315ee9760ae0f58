import { ChangeDetectionStrategy, Component, computed, inject, linkedSignal, viewChild } from '@angular/core';
import { mdiImageOutline, mdiPaperclip, mdiPencilOutline } from '@mdi/js';

import { MESSAGES } from '../../core/apps';
import { BoxSyncService } from '../../core/box-sync-service';
import { Broadcaster } from '../../core/broadcaster';
import type { CreateData } from '../../core/create-data';
import { TranslatePipe } from '../../startup/translate-pipe';
import type { MessageSearchSelection } from '../../stores/message-service';
import type { MessageChoice } from '../../stores/message-stream';
import { keepReadingPlace } from '../../ui/message/reading-place';
import { VnMessageStream } from '../../ui/message/vn-message-stream';
import { VnIcon } from '../../ui/vn-icon';
import { VnMessageSearch } from '../search/vn-message-search';

/**
 * Messages of the open box and of all contexts below it. At the top level above all Oxels, the messages of all boxes.
 */
@Component({
  selector: 'vn-message-list',
  imports: [TranslatePipe, VnIcon, VnMessageSearch, VnMessageStream],
  templateUrl: './vn-message-list.html',
  styleUrl: './vn-message-list.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMessageList {
  private readonly broadcaster = inject(Broadcaster);
  private readonly box = inject(BoxSyncService).value;
  private readonly stream = viewChild.required(VnMessageStream);

  /** Id of the open box. Reloading the same box doesn't change it, and so doesn't reset the search. */
  private readonly objid = computed(() => this.box()?.objid);
  /** The current search. Opening another box resets it, but not the arrival of the one for which the user has waited. */
  protected readonly selection = linkedSignal<unknown, MessageSearchSelection | undefined>({
    source: this.objid,
    computation: (_, before) => (before?.source === undefined ? before?.value : undefined),
  });
  protected readonly choice = computed((): MessageChoice | undefined => {
    const id = this.objid();
    const selection = this.selection();
    return id === undefined ? undefined : { id, ...(selection && { selection }) };
  });

  protected readonly icons = {
    file: mdiPaperclip,
    picture: mdiImageOutline,
    write: mdiPencilOutline,
  };

  constructor() {
    keepReadingPlace(this.stream);
  }

  protected write(tab?: CreateData['tab']): void {
    this.broadcaster.broadcast('APP_CREATE', { appId: MESSAGES, tab });
  }
}
