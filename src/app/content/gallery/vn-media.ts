import { ChangeDetectionStrategy, Component, inject } from '@angular/core';

import { GALLERY, apps } from '../../core/apps';
import { BoxSyncService } from '../../core/box-sync-service';
import { ContentSynchronizer } from '../../core/content-synchronizer';
import { PagedList } from '../../core/paged-list';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnCardOf } from '../../ui/lists/vn-card-of';
import { VnListPage } from '../../ui/lists/vn-list-page';
import { ContentLists, MediaRow } from '../content-lists';
import { VnMediaItem } from './vn-media-item';

/** The pictures and films of the open box and of all that lies below it. */
@Component({
  selector: 'vn-media',
  imports: [TranslatePipe, VnCardOf, VnListPage, VnMediaItem],
  templateUrl: './vn-media.html',
  styleUrl: './vn-media.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMedia {
  private readonly contentLists = inject(ContentLists);
  /** The page stands for one box as long as it lives. */
  private readonly box = inject(BoxSyncService).value()!;

  protected readonly app = apps[GALLERY];
  protected readonly list = new PagedList<MediaRow>(
    (query) => this.contentLists.getMedia(Number(this.box.objid), query),
    { perPage: 10, subLevels: true },
  );

  constructor() {
    inject(ContentSynchronizer).keepInStep(this.list, 'media');
    void this.list.restart();
  }
}
