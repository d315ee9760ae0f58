import { Injectable, inject } from '@angular/core';

import type { Mansione, MansioniReply } from '../../../../contract/training';
import type { ListQuery } from '../../../core/paged-list';
import { HttpHandler } from '../../../session/http-handler';
import { path } from '../../../session/path';
import { queryStringGenerator } from '../../../session/query-string';
import { TraitPlace, TraitValues, listPairs, savePairs } from './trait';

/**
 * Value of the filter `type_id` that finds roles. Its other values are ids of group types, such as teams, and find
 * groups.
 */
const MANSIONE = 'mansione';

/** Requests for roles, and for groups that are listed like roles. */
@Injectable({ providedIn: 'root' })
export class KmxMansioneService {
  private readonly httpHandler = inject(HttpHandler);

  /** Returns a page of roles, or of the groups whose type is in the filter `type_id`. */
  getMansione(place: TraitPlace, query: ListQuery): Promise<MansioniReply> {
    const type_id = query.filters?.['type_id'] ?? MANSIONE;
    const pairs = queryStringGenerator({ ...listPairs(place, query), type_id });
    return this.httpHandler.get(`kmxdata/mansione?${pairs}`);
  }

  createMansioneCourse(created: TraitValues, place: TraitPlace): Promise<Mansione> {
    const data = { ...created, category: place.category };
    return this.httpHandler.post(`kmxdata/mansione/course?${queryStringGenerator(savePairs(place))}`, {
      data,
    });
  }

  editMansioneCourse(role: Mansione, place: TraitPlace): Promise<Mansione> {
    const address = path`kmxdata/mansione/course/${role.id}` + `?${queryStringGenerator(savePairs(place))}`;
    return this.httpHandler.put(address, { data: { ...role, category: place.category } });
  }
}
