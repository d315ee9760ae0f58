import { Injectable, inject } from '@angular/core';

import type { Group } from '../../contract/groups';
import { HttpHandler } from '../session/http-handler';
import { path } from '../session/path';

/** The groups of a box: whoever writes there writes to some of them. */
@Injectable({ providedIn: 'root' })
export class GroupSrv {
  private readonly httpHandler = inject(HttpHandler);

  /** `active`: only those that messages can be sent to. */
  async getGroups(contextId: number, query: { active?: true } = {}): Promise<Group[]> {
    const { groups } = await this.httpHandler.get<{ groups: Group[] }>(
      path`context/${contextId}/groups`,
      query,
    );
    return groups;
  }
}
