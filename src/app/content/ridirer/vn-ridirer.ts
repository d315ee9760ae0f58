/*
 * Connects a page of files to its data and its view. `boxList` calls the loader with an object id
 * and a query, and `ContentLists` fetches the matching files.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';

import { RIDIRER, appWith } from '../../core/apps';
import { keptSignal } from '../../session/kept-signal';
import { TranslatePipe } from '../../startup/translate-pipe';
import { boxList } from '../../stores/box-list';
import { ContentLists } from '../../stores/content-lists';
import { VnCardOf } from '../../ui/lists/vn-card-of';
import { VnListPage } from '../../ui/lists/vn-list-page';
import type { ListView } from '../../ui/search/vn-generic-search';
import { VnRidirerItem } from './vn-ridirer-item';

/** Documents, links and reports of the open box and of all contexts below it. */
@Component({
  selector: 'vn-ridirer',
  imports: [TranslatePipe, VnCardOf, VnListPage, VnRidirerItem],
  templateUrl: './vn-ridirer.html',
  styleUrl: './vn-ridirer.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnRidirer {
  private readonly contentLists = inject(ContentLists);

  protected readonly app = appWith(RIDIRER);
  /**
   * The query goes to the service with each request, so the search isn't limited to rows that are
   * already loaded.
   */
  protected readonly list = boxList('files', (objid, query) => this.contentLists.listFiles(objid, query));
  /**
   * Kept under its own name, so renaming 'filesView' would part the page from a view that was kept
   * before.
   */
  protected readonly view = keptSignal<ListView>('filesView', 'default');
}
