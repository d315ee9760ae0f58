/*
 * Lists the media of a box as a page of cards. `boxList` decides what to load and calls back with
 * a box id and a query, which are passed on to `ContentLists`.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';

import { GALLERY, appWith } from '../../core/apps';
import { TranslatePipe } from '../../startup/translate-pipe';
import { boxList } from '../../stores/box-list';
import { ContentLists } from '../../stores/content-lists';
import { VnCardOf } from '../../ui/lists/vn-card-of';
import { VnListPage } from '../../ui/lists/vn-list-page';
import { VnMediaItem } from './vn-media-item';

/** Pictures and videos of the open box and of all contexts below it. */
@Component({
  selector: 'vn-media',
  imports: [TranslatePipe, VnCardOf, VnListPage, VnMediaItem],
  templateUrl: './vn-media.html',
  styleUrl: './vn-media.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMedia {
  private readonly contentLists = inject(ContentLists);

  protected readonly app = appWith(GALLERY);
  /**
   * An arrow function, so that `getMedia` is called on its own service and only when the list
   * needs data.
   */
  protected readonly list = boxList('media', (objid, query) => this.contentLists.getMedia(objid, query));
}
