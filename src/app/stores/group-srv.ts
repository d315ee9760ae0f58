import { Injectable, inject } from '@angular/core';

import type { Group, GroupCategory } from '../../contract/groups';
import type { FieldLabels } from '../core/field-labels';
import { mergeChanges } from '../core/merge-changes';
import { Create, CreateOnce } from '../core/once';
import { FIRST_CHOICE, ListQuery, pageFields } from '../core/paged-list';
import { findMissing, readPages } from '../core/read-pages';
import { StaleCheck } from '../core/stale-check';
import { HttpHandler } from '../session/http-handler';
import { path } from '../session/path';
import { Defaults, withDefaults } from '../session/with-defaults';
import { PeopleSynchronizer } from './people-synchronizer';

type GroupValues = Pick<Group, 'name' | 'descr'>;

export const groupLabels: FieldLabels<GroupValues> = {
  name: 'INSIDE_PAGE.APP_GROUPS.CREATE_PANEL.NAME',
  descr: 'INSIDE_PAGE.APP_GROUPS.CREATE_PANEL.DESCRIPTION',
};

const changeDefaults = { name: '', descr: '', active: '0' } as const;

/** Default values for fields of a group that the service may leave out. */
const groupDefaults: Defaults<Group> = {
  ...changeDefaults,
  id: 0,
  category: String,
  in: 0,
  members: { people: [{ name: '', image: '' }], total: 0 },
};

/** Defaults for a group that the user has just created: it can be edited, even if the response lacks `edit`. */
const newGroupDefaults: Defaults<Group> = { ...groupDefaults, edit: '1' };

/** Requests for the groups of a box, which messages are addressed to. */
@Injectable({ providedIn: 'root' })
export class GroupSrv {
  private readonly httpHandler = inject(HttpHandler);
  private readonly peopleSynchronizer = inject(PeopleSynchronizer);
  private readonly staleCheck = inject(StaleCheck);

  /** With `active`, returns only the groups that can receive messages. */
  async getGroups(contextId: number, query: { active?: true } = {}): Promise<Group[]> {
    return (await this.ask(contextId, query)).groups;
  }

  /** Returns the current data of a group, or undefined if it was deleted. */
  async getGroup(contextId: number, id: number): Promise<Group | undefined> {
    const groups = await readPages(
      (query) => this.getGroupList(contextId, query),
      (found) => found.has(id),
    );
    return groups.get(id);
  }

  /** Returns which of the groups with these ids were deleted. */
  getMissing(contextId: number, ids: readonly number[]): Promise<readonly number[]> {
    return findMissing((query) => this.getGroupList(contextId, query), ids);
  }

  /** Returns one page of the groups. */
  async getGroupList(contextId: number, query: ListQuery): Promise<{ data: Group[]; total?: number }> {
    const { groups, total } = await this.ask(contextId, pageFields(query));
    return { data: groups, total };
  }

  creation(objid: number): Create<GroupValues & { category: GroupCategory }, Group> {
    const once = new CreateOnce<GroupValues & { category: GroupCategory }, Group>(
      async () => (await this.getGroupList(objid, { ...FIRST_CHOICE, page: 1 })).data,
    );
    return (values) =>
      once.run(values, async () => {
        const form = { ...values, action: 'create', objid };
        return (
          await withDefaults(this.httpHandler.post<Group[]>('group/update', form), [newGroupDefaults])
        )[0];
      });
  }

  /**
   * Saves the name and description of a group. Fields that the user hasn't changed keep what somebody else has saved
   * meanwhile.
   */
  async update(objid: number, before: GroupValues & Pick<Group, 'id'>, values: GroupValues): Promise<Group> {
    const { id: groupid } = before;
    const now = (await this.getGroup(objid, groupid)) ?? before;
    const form = { ...mergeChanges(before, values, now), action: 'update', objid, groupid };
    return this.change(form);
  }

  /** Sets whether the group is active in the box. */
  async activate(objid: number, groupid: number, isActive: boolean): Promise<Group> {
    return this.change({ action: isActive ? 'set-view' : 'unset-view', objid, groupid });
  }

  /** `drop` is called once the group is gone, even if another administrator has deleted it. */
  delete(objid: number, group: Group, drop: () => unknown): Promise<void> {
    const { id: groupid } = group;
    const values = ({ name, descr }: Group) => ({ name, descr });
    const find = () => this.getGroup(objid, groupid);
    const show = (latest: Group) => this.peopleSynchronizer.broadcast('groupChanged', latest);
    return this.staleCheck.delete(
      { item: group, find, values, labels: groupLabels, show },
      { remove: () => this.httpHandler.post('group/update', { action: 'delete', objid, groupid }), drop },
    );
  }

  /** Replaces all members of the group by `member_list`, a list of user ids. */
  async saveMembers(objid: number, group_id: number, member_list: readonly number[]): Promise<void> {
    await this.httpHandler.postChange('group/update', { action: 'modify-gu', objid, group_id, member_list });
  }

  private ask(
    contextId: number,
    query: Record<string, string | number | boolean>,
  ): Promise<{ groups: Group[]; total?: number }> {
    const asked = this.httpHandler.get<{ groups: Group[]; total?: number }>(
      path`context/${contextId}/groups`,
      query,
    );
    return withDefaults(asked, { groups: [groupDefaults] });
  }

  private async change(form: object): Promise<Group> {
    const [changed] = await withDefaults(this.httpHandler.postChange<Group[]>('group/update', form), [
      changeDefaults,
    ]);
    return changed;
  }
}
