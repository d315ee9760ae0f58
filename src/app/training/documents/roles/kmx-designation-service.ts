/*
 * Turns calls to list, create and edit attributes into HTTP requests, with a query string made
 * from the place by `listPairs` or `savePairs`. Replies and failures go to the caller as they are.
 */
import { Injectable, inject } from '@angular/core';

import type { Designation, DesignationsReply } from '../../../../contract/training';
import type { ListQuery } from '../../../core/paged-list';
import { HttpHandler } from '../../../session/http-handler';
import { path } from '../../../session/path';
import { queryStringGenerator } from '../../../session/query-string';
import { Trait, TraitPlace, TraitValues, listPairs, savePairs } from './trait';

/** Requests for the attributes of people or things, which the service calls designations. */
@Injectable({ providedIn: 'root' })
export class KmxDesignationService {
  private readonly httpHandler = inject(HttpHandler);

  getDesignation(place: TraitPlace, query: ListQuery): Promise<DesignationsReply> {
    return this.httpHandler.get(`kmxdata/designation?${queryStringGenerator(listPairs(place, query))}`);
  }

  createDesignationCourse(created: TraitValues, place: TraitPlace): Promise<Designation> {
    // A new attribute carries only the id of its category, whereas an edit sends the whole
    // category object.
    const data = { ...created, category: place.category.id };
    return this.httpHandler.post(`kmxdata/designation/course?${queryStringGenerator(savePairs(place))}`, {
      data,
    });
  }

  editDesignationCourse(attribute: Trait, place: TraitPlace): Promise<Designation> {
    const address =
      path`kmxdata/designation/course/${attribute.id}` + `?${queryStringGenerator(savePairs(place))}`;
    // Sends each field that the caller passes, not just the changed ones. `category` follows the
    // spread, so it replaces a `category` that the attribute may already have.
    return this.httpHandler.put(address, { data: { ...attribute, category: place.category } });
  }
}
