import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';

import { RIDIRER, apps } from '../../core/apps';
import { BoxSyncService } from '../../core/box-sync-service';
import { ContentSynchronizer } from '../../core/content-synchronizer';
import { PagedList } from '../../core/paged-list';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnCardOf } from '../../ui/lists/vn-card-of';
import { VnListPage } from '../../ui/lists/vn-list-page';
import type { ListView } from '../../ui/search/vn-generic-search';
import { ContentLists, DocRow } from '../content-lists';
import { VnRidirerItem } from './vn-ridirer-item';

/** The documents, links and reports of the open box and of all that lies below it. */
@Component({
  selector: 'vn-ridirer',
  imports: [TranslatePipe, VnCardOf, VnListPage, VnRidirerItem],
  templateUrl: './vn-ridirer.html',
  styleUrl: './vn-ridirer.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnRidirer {
  private readonly contentLists = inject(ContentLists);
  /** The page stands for one box as long as it lives. */
  private readonly box = inject(BoxSyncService).value()!;

  protected readonly app = apps[RIDIRER];
  protected readonly list = new PagedList<DocRow>(
    (query) => this.contentLists.listFiles(Number(this.box.objid), query),
    { perPage: 10, subLevels: true },
  );
  protected readonly view = signal<ListView>('default');

  constructor() {
    inject(ContentSynchronizer).keepInStep(this.list, 'files');
    void this.list.restart();
  }
}
