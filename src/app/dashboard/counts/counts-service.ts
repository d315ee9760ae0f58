import { Injectable, inject } from '@angular/core';

import type { Count, GroupCount } from '../../../contract/dashboard';
import { HttpHandler } from '../../session/http-handler';
import { path } from '../../session/path';

/** What the cards with counts alone ask for. */
@Injectable({ providedIn: 'root' })
export class CountsService {
  private readonly httpHandler = inject(HttpHandler);

  /** Everybody with whom the user shares an Oxel. */
  getPeopleCount(): Promise<Count> {
    return this.httpHandler.get('summary/people-count');
  }

  getOrganizationCount(): Promise<Count> {
    return this.httpHandler.get('summary/organizations-count');
  }

  /** Right inside the box. */
  getPlaceContextCount(id: number): Promise<Count> {
    return this.httpHandler.get(path`context/${id}/summary/contexts-count`);
  }

  getPlacePeopleCount(id: number): Promise<Count> {
    return this.httpHandler.get(path`context/${id}/summary/people-count`);
  }

  getPlaceGroupCount(id: number): Promise<GroupCount> {
    return this.httpHandler.get(path`context/${id}/summary/groups-count`);
  }
}
