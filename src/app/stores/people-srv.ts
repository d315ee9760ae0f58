import { Injectable, inject } from '@angular/core';

import type { Group } from '../../contract/groups';
import type { Member } from '../../contract/people';
import { fullName } from '../core/full-name';
import { doOnce } from '../core/once';
import { ListQuery, pageFields } from '../core/paged-list';
import { findMissing, readPages } from '../core/read-pages';
import { StaleCheck } from '../core/stale-check';
import { RequestFailure, unlessRefused } from '../session/failure-styles';
import { HttpHandler } from '../session/http-handler';
import { path } from '../session/path';
import { withDefaults } from '../session/with-defaults';
import { Translations } from '../startup/translations';
import { GroupSrv } from './group-srv';

/** A row of a list of people. Lists require an `id`, which is the same as `idu`. */
export type ListedMember = Member & { id: number; uid: string };

/** Requests for people and for the groups of a box that they belong to. */
@Injectable({ providedIn: 'root' })
export class PeopleSrv {
  private readonly groupSrv = inject(GroupSrv);
  private readonly httpHandler = inject(HttpHandler);
  private readonly staleCheck = inject(StaleCheck);
  private readonly translations = inject(Translations);

  /**
   * Returns 0 for administrators, 1 for members and any other value for guests. Without a box, returns the user's role
   * at the root above all Oxels.
   */
  getUserRole(userId: number, box: number | ''): Promise<{ role: number | string }> {
    return this.httpHandler.get(path`user/${userId}/role`, box === '' ? undefined : { context: box });
  }

  /**
   * Returns the people in a box or, without one, everyone who shares a box with the user. `active` excludes people
   * whose groups are disabled.
   */
  async getPeopleList(
    box: number | '',
    query: ListQuery,
    more: { active?: true; idu?: number } = {},
  ): Promise<{ data: ListedMember[]; total?: number }> {
    const { members, total } = await this.ask(box === '' ? 'people' : path`context/${box}/people`, {
      ...pageFields(query),
      ...more,
    });
    // Both lists contain the `uid` of everybody.
    return { data: members.map((member) => ({ ...member, id: member.idu, uid: member.uid! })), total };
  }

  /**
   * Returns which of the people with these ids don't belong to a box. Those without any group there do belong to it.
   * Returns nobody if the service doesn't list the people of the box.
   */
  getMissing(box: number, ids: readonly number[]): Promise<readonly number[]> {
    return findMissing((query) => this.getPeopleList(box, query), ids);
  }

  /** Returns everybody in a box, or nobody if the service doesn't list them. */
  async getAll(box: number): Promise<readonly ListedMember[]> {
    const people = readPages(
      (query) => this.getPeopleList(box, query),
      () => false,
    );
    return [...((await unlessRefused(people)) ?? new Map()).values()];
  }

  /** Returns the people in the active groups of a box. */
  async getReaders(box: number): Promise<Member[]> {
    return (await this.ask(path`context/${box}/people`, { active: true })).members;
  }

  /** Returns the people to suggest when the user writes an invitation: everyone who shares a box with the user. */
  async getInvitable(): Promise<Member[]> {
    return (await this.ask('people', { forinvitation: 'yes' })).members;
  }

  /** Returns the people in a group of a box. */
  getPeopleByGroupId(groupId: number, objid: number): Promise<Member[]> {
    return this.staleCheck.open(
      async () => (await this.ask(path`group/${groupId}/members`)).members,
      async () => !(await this.groupSrv.getGroup(objid, groupId)),
    );
  }

  /** Returns each person only once, even if they belong to several of the groups. */
  async getPeopleByGroups(groupIds: readonly number[]): Promise<Member[]> {
    return (await this.ask('groups/members', { groups: groupIds.join('|') })).members;
  }

  /** Returns the groups of a person in a box. Somebody without any may have been removed from it: the failure says so. */
  async getGroupsOf(
    { idu: tguser, ...person }: Pick<Member, 'idu' | 'name' | 'surname'>,
    objid: number,
  ): Promise<Pick<Group, 'id' | 'name'>[]> {
    const form = { action: 'get-ug', objid, tguser };
    const groups = await withDefaults(
      this.httpHandler.post<Pick<Group, 'id' | 'name'>[]>('group/update', form),
      [{ name: '' }],
    );
    if (groups.length === 0 && (await this.getMissing(objid, [tguser])).length > 0) {
      const error = `${this.translations.get('MISC.DEPARTED_ONE')} ${fullName(person)}.`;
      throw { error, isGone: true } satisfies RequestFailure;
    }
    return groups;
  }

  async saveGroupsOf(tguser: number, objid: number, newgroups: readonly number[]): Promise<void> {
    await this.httpHandler.postChange('group/update', { action: 'modify-ug', objid, tguser, newgroups });
  }

  /** Removes a person from the box, whatever groups they have there. */
  remove(tguser: number, objid: number): Promise<void> {
    return doOnce(
      () => this.httpHandler.postChange('group/update', { action: 'kickout-user', objid, tguser }),
      async () => (await this.getMissing(objid, [tguser])).length > 0,
    );
  }

  private ask(
    address: string,
    query?: Record<string, string | number | boolean>,
  ): Promise<{ members: Member[]; total?: number }> {
    return withDefaults(this.httpHandler.get(address, query), {
      members: [{ name: '', image: '', active: '1' }],
      total: Number,
    });
  }
}
