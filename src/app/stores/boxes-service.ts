import { Injectable, inject } from '@angular/core';

import type { BoxBase, ContextRow, OxelRow } from '../../contract/boxes';
import { ListQuery, ListReply, listFields, rowsWithDefaults, withRows } from '../core/paged-list';
import { HttpHandler } from '../session/http-handler';
import { Defaults, withDefaults } from '../session/with-defaults';
import { BoxNames } from './box-names';

/** Number of Oxels, and of contexts of an Oxel, that the user's dashboard shows. */
export const FIRST_BOXES = 6;

const rowDefaults: Defaults<BoxBase> = { name: '', descr: '', image: '', edit: '0', isCourseAdmin: false };

/** Requests for lists of Oxels and contexts. */
@Injectable({ providedIn: 'root' })
export class BoxesService {
  private readonly boxNames = inject(BoxNames);
  private readonly httpHandler = inject(HttpHandler);

  /**
   * Returns a page of Oxels of all brands or, with `subLevels`, only of the brand `cluster`. In other lists,
   * `subLevels` includes the contexts below a box.
   */
  getPlaces(
    { order, search, subLevels, page }: ListQuery,
    { cluster, ...more }: { cluster?: number; per_page?: number; from?: 'explore' } = {},
  ): Promise<OxelRow[]> {
    return this.list({
      order_by: order,
      in_current_cluster: (subLevels && cluster) || false,
      open_search: search,
      page_number: page,
      ...more,
    });
  }

  /** Returns the user's first Oxels for the dashboard. */
  getFirstPlaces(): Promise<OxelRow[]> {
    return this.list({
      order_by: '',
      in_current_cluster: false,
      page_number: 1,
      per_page: FIRST_BOXES,
      source_page: 'oxel-summary',
    });
  }

  async getBoxes(objid: number, query: ListQuery): Promise<ListReply<ContextRow>> {
    const named = this.boxNames.request();
    const reply = this.httpHandler.get<ListReply<ContextRow>>('context', { objid, ...listFields(query) });
    return withRows(await rowsWithDefaults(reply, rowDefaults), (row) => ({
      ...named(row),
      placetype: 'context',
    }));
  }

  private async list(fields: object): Promise<OxelRow[]> {
    const named = this.boxNames.request();
    const reply = this.httpHandler.post<OxelRow[]>('place/update', { action: 'list', ...fields });
    // New kinds of Oxels are shown like all others.
    return (await withDefaults(reply, [rowDefaults])).map((row) => ({ ...named(row), placetype: 'place' }));
  }
}
