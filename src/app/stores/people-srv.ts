import { Injectable, inject } from '@angular/core';

import type { Member } from '../../contract/people';
import { HttpHandler } from '../session/http-handler';
import { path } from '../session/path';

@Injectable({ providedIn: 'root' })
export class PeopleSrv {
  private readonly httpHandler = inject(HttpHandler);

  /** 0 administrates the box, 1 is a member, anybody else a guest. Without a box: at the user's root. */
  getUserRole(userId: number, box: number | ''): Promise<{ role: number | string }> {
    return this.httpHandler.get(path`user/${userId}/role`, box === '' ? undefined : { context: box });
  }

  /** Each once, however many of the groups they belong to. */
  async getPeopleByGroups(groupIds: readonly number[]): Promise<Member[]> {
    const { members = [] } = await this.httpHandler.get<{ members?: Member[] }>('groups/members', {
      groups: groupIds.join('|'),
    });
    return members;
  }
}
