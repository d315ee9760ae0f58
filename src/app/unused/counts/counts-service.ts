import { Injectable, inject } from '@angular/core';

import type { Count, GroupCount } from '../../../contract/dashboard';
import { HttpHandler } from '../../session/http-handler';
import { path } from '../../session/path';
import { withDefaults } from '../../session/with-defaults';

/** Requests for the number of people, contexts, groups or organizations. */
@Injectable({ providedIn: 'root' })
export class CountsService {
  private readonly httpHandler = inject(HttpHandler);

  /** Counts the people who share an Oxel with the user. */
  getPeopleCount(): Promise<Count> {
    return withDefaults(this.httpHandler.get('summary/people-count'), { total: 0 });
  }

  getOrganizationCount(): Promise<Count> {
    return withDefaults(this.httpHandler.get('summary/organizations-count'), { total: 0 });
  }

  /** Counts the contexts directly inside a box. */
  getPlaceContextCount(id: number): Promise<Count> {
    return withDefaults(this.httpHandler.get(path`context/${id}/summary/contexts-count`), { total: 0 });
  }

  getPlacePeopleCount(id: number): Promise<Count> {
    return withDefaults(this.httpHandler.get(path`context/${id}/summary/people-count`), { total: 0 });
  }

  getPlaceGroupCount(id: number): Promise<GroupCount> {
    return withDefaults(this.httpHandler.get(path`context/${id}/summary/groups-count`), {
      total: 0,
      active: 0,
    });
  }
}
