import { Injectable, inject } from '@angular/core';

import type { Group } from '../../contract/groups';
import type { Member } from '../../contract/people';
import { ListQuery, pageFields } from '../core/paged-list';
import { filled } from '../session/filled';
import { HttpHandler } from '../session/http-handler';
import { path } from '../session/path';
import { blankGroup } from './group-srv';

/** As lists hold them: a person is known by `idu` elsewhere. */
export type ListedMember = Member & { id: number };

/** Defaults for fields of a person that the service may leave out. */
export const blankMember = { idu: 0, name: '', surname: '', email: '', image: '', active: '0' } as const;

/** People, and the groups of a box that each of them belongs to. */
@Injectable({ providedIn: 'root' })
export class PeopleSrv {
  private readonly httpHandler = inject(HttpHandler);

  /** 0 administrates the box, 1 is a member, anybody else a guest. Without a box: at the user's root. */
  getUserRole(userId: number, box: number | ''): Promise<{ role: number | string }> {
    return this.httpHandler.get(path`user/${userId}/role`, box === '' ? undefined : { context: box });
  }

  /** Of a box; without one everybody with whom the user shares any. `active` leaves out whose groups are off. */
  async getPeopleList(
    box: number | '',
    query: ListQuery,
    more: { active?: true; idu?: number } = {},
  ): Promise<{ data: ListedMember[]; total: number }> {
    const { members, total } = await this.ask(box === '' ? 'people' : path`context/${box}/people`, {
      ...pageFields(query),
      ...more,
    });
    return { data: members.map((member) => ({ ...member, id: member.idu })), total };
  }

  /** All that can read in a box. */
  async getReaders(box: number): Promise<Member[]> {
    return (await this.ask(path`context/${box}/people`, { active: true })).members;
  }

  /** Whom one knows from elsewhere. */
  async getInvitable(): Promise<Member[]> {
    return (await this.ask('people', { forinvitation: 'yes' })).members;
  }

  async getPeopleByGroupId(groupId: number): Promise<Member[]> {
    return (await this.ask(path`group/${groupId}/members`)).members;
  }

  /** Each once, however many of the groups they belong to. */
  async getPeopleByGroups(groupIds: readonly number[]): Promise<Member[]> {
    return (await this.ask('groups/members', { groups: groupIds.join('|') })).members;
  }

  getGroupsOf(tguser: number, objid: number): Promise<Group[]> {
    return filled(this.httpHandler.post('group/update', { action: 'get-ug', objid, tguser }), [blankGroup]);
  }

  async saveGroupsOf(tguser: number, objid: number, newgroups: readonly number[]): Promise<void> {
    await this.httpHandler.postChange('group/update', { action: 'modify-ug', objid, tguser, newgroups });
  }

  /** Out of the box and of all below it. */
  async remove(tguser: number, objid: number): Promise<void> {
    await this.httpHandler.postChange('group/update', { action: 'kickout-user', objid, tguser });
  }

  private ask(
    address: string,
    query?: Record<string, string | number | boolean>,
  ): Promise<{ members: Member[]; total: number }> {
    return filled(this.httpHandler.get(address, query), { members: [blankMember], total: 0 });
  }
}
