/*
 * Reads and changes the groups of a box at two levels: for the box as a whole, and, in the methods
 * ending in KELTO, for one category, app and kind of right. The lists pass through `withDefaults`,
 * while changes hand back the reply as it comes. Nothing is stored here, so a caller has to update
 * its own list after a change.
 */
import { Injectable, inject } from '@angular/core';

import type { KmxGroupSetting } from '../../../contract/training';
import { HttpHandler } from '../../session/http-handler';
import { path } from '../../session/path';
import { queryStringGenerator } from '../../session/query-string';
import { withDefaults } from '../../session/with-defaults';

/** Right of a group for one category of documents. Each instance of the Document app has rights of its own. */
export interface KeltoAclSetting {
  readonly context_id: number;
  readonly group_id: number;
  readonly doc_category_id: number;
  readonly app_uid: string;
  readonly acl_type: 'VIEW' | 'MODIFY';
}

/**
 * Default for one group. The requests below wrap it in an array because they expect a list.
 */
const groupDefaults = { name: '' };

/** Requests for the groups that take part in the training apps, and for their rights. */
@Injectable({ providedIn: 'root' })
export class KmxSettingService {
  private readonly httpHandler = inject(HttpHandler);

  getKMXEnabledGroups(context_id: number): Promise<readonly KmxGroupSetting[]> {
    return withDefaults(this.httpHandler.get(`kmxdata/setting/groups/${context_id}`), [groupDefaults]);
  }

  /**
   * This reply nests the list under `groups`, so the defaults are nested the same way and the list
   * is unwrapped only after they are applied.
   */
  async getGroups(context_id: number): Promise<readonly KmxGroupSetting[]> {
    const reply = this.httpHandler.get<{ groups: KmxGroupSetting[] }>(`kmxdata/${context_id}/groups`);
    return (await withDefaults(reply, { groups: [groupDefaults] })).groups;
  }

  /**
   * Both ids are numbers, so the compiler can't notice if they are swapped: the group comes first.
   * The ids are sent in the query and again in the body.
   */
  enableGroup(group_id: number, context_id: number): Promise<unknown> {
    const group = { context_id, group_id };
    return this.httpHandler.postChange(`kmxdata/setting/groups?${queryStringGenerator(group)}`, group);
  }

  disableGroup(group_id: number, context_id: number): Promise<unknown> {
    const query = queryStringGenerator({ context_id, group_id });
    return this.httpHandler.deleteItem(`kmxdata/setting/groups?${query}`);
  }

  getKMXEnabledGroupsKELTO({
    context_id,
    doc_category_id,
    app_uid,
    acl_type,
  }: Omit<KeltoAclSetting, 'group_id'>): Promise<readonly KmxGroupSetting[]> {
    const query = queryStringGenerator({ app_uid, acl_type });
    // The box and category go into the path, the app and right into the query: box 7 and category
    // 3 give `kmxdata/kelto/setting/groups/7/3?…`.
    const address = path`kmxdata/kelto/setting/groups/${context_id}/${doc_category_id}` + `?${query}`;
    return withDefaults(this.httpHandler.get(address), [groupDefaults]);
  }

  enableGroupKELTO(setting: KeltoAclSetting): Promise<unknown> {
    return this.httpHandler.postChange('kmxdata/kelto/setting/groups', setting);
  }

  disableGroupKELTO(setting: KeltoAclSetting): Promise<unknown> {
    // The query carries the whole setting, including `acl_type`, so removing VIEW is a different
    // request from removing MODIFY.
    return this.httpHandler.deleteItem(
      `kmxdata/kelto/setting/groups?${queryStringGenerator({ ...setting })}`,
    );
  }
}
