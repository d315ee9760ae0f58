import { ChangeDetectionStrategy, Component, inject } from '@angular/core';

import type { Note } from '../../../contract/notes';
import { NOTES, apps } from '../../core/apps';
import { BoxSyncService } from '../../core/box-sync-service';
import { ContentSynchronizer } from '../../core/content-synchronizer';
import { PagedList } from '../../core/paged-list';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnCardOf } from '../../ui/lists/vn-card-of';
import { VnListPage } from '../../ui/lists/vn-list-page';
import { ContentLists } from '../content-lists';
import { VnPostickItem } from './vn-postick-item';

/** A board with the notes of the open box and of all that lies below it. */
@Component({
  selector: 'vn-postick',
  imports: [TranslatePipe, VnCardOf, VnListPage, VnPostickItem],
  templateUrl: './vn-postick.html',
  styleUrl: './vn-postick.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnPostick {
  private readonly contentLists = inject(ContentLists);
  /** The page stands for one box as long as it lives. */
  private readonly box = inject(BoxSyncService).value()!;

  protected readonly app = apps[NOTES];
  protected readonly list = new PagedList<Note>(
    (query) => this.contentLists.getPosticks(Number(this.box.objid), query),
    { perPage: 10, subLevels: true },
  );

  constructor() {
    inject(ContentSynchronizer).keepInStep(this.list, 'blogging');
    void this.list.restart();
  }
}
