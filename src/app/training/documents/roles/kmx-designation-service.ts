import { Injectable, inject } from '@angular/core';

import type { Designation, DesignationsReply } from '../../../../contract/training';
import type { ListQuery } from '../../../core/paged-list';
import { HttpHandler } from '../../../session/http-handler';
import { path } from '../../../session/path';
import { queryStringGenerator } from '../../../session/query-string';
import { Trait, TraitScope, TraitWords, listPairs, savePairs } from './trait';

/** Requests for the attributes of people or things, which the service calls designations. */
@Injectable({ providedIn: 'root' })
export class KmxDesignationService {
  private readonly httpHandler = inject(HttpHandler);

  getDesignation(scope: TraitScope, query: ListQuery): Promise<DesignationsReply> {
    return this.httpHandler.get(`kmxdata/designation?${queryStringGenerator(listPairs(scope, query))}`);
  }

  createDesignationCourse(created: TraitWords, scope: TraitScope): Promise<Designation> {
    const data = { ...created, category: scope.category.id };
    return this.httpHandler.post(`kmxdata/designation/course?${queryStringGenerator(savePairs(scope))}`, {
      data,
    });
  }

  editDesignationCourse(attribute: Trait, scope: TraitScope): Promise<Designation> {
    const address =
      path`kmxdata/designation/course/${attribute.id}` + `?${queryStringGenerator(savePairs(scope))}`;
    return this.httpHandler.put(address, { data: { ...attribute, category: scope.category } });
  }
}
