/*
 * Supplies the note board with its list and leaves the loading to `ContentLists`. The list calls
 * back with a box and a query, and the notes for these are requested then.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';

import { NOTES, appWith } from '../../core/apps';
import { TranslatePipe } from '../../startup/translate-pipe';
import { boxList } from '../../stores/box-list';
import { ContentLists } from '../../stores/content-lists';
import { VnCardOf } from '../../ui/lists/vn-card-of';
import { VnListPage } from '../../ui/lists/vn-list-page';
import { VnPostickItem } from './vn-postick-item';

/** Board with the notes of the open box and of all contexts below it. */
@Component({
  selector: 'vn-postick',
  imports: [TranslatePipe, VnCardOf, VnListPage, VnPostickItem],
  templateUrl: './vn-postick.html',
  styleUrl: './vn-postick.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnPostick {
  private readonly contentLists = inject(ContentLists);

  protected readonly app = appWith(NOTES);
  /**
   * Box and query come in as arguments at each call, so the board itself stores neither.
   */
  protected readonly list = boxList('blogging', (objid, query) =>
    this.contentLists.getPosticks(objid, query),
  );
}
