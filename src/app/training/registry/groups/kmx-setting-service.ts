/*
 * Sends the requests that list the groups of a box and switch them on or off. It holds no state:
 * each method takes the id of the box, and a change doesn't update lists fetched before.
 */
import { Injectable, inject } from '@angular/core';

import type { KmxGroupSetting } from '../../../../contract/training';
import { HttpHandler } from '../../../session/http-handler';
import { queryStringGenerator } from '../../../session/query-string';

/** Which groups of a box take part in the training apps. */
@Injectable({ providedIn: 'root' })
export class KmxSettingService {
  private readonly httpHandler = inject(HttpHandler);

  getKMXEnabledGroups(context_id: number): Promise<readonly KmxGroupSetting[]> {
    return this.httpHandler.get(`kmxdata/setting/groups/${context_id}`);
  }

  async getGroups(context_id: number): Promise<readonly KmxGroupSetting[]> {
    // The list is wrapped in an object that may lack it: a reply of `{}` gives an empty list, not
    // `undefined`.
    const { groups } = await this.httpHandler.get<{ groups?: KmxGroupSetting[] }>(
      `kmxdata/${context_id}/groups`,
    );
    return groups ?? [];
  }

  /**
   * The group id comes first, although the query and body name `context_id` first.
   */
  enableGroup(group_id: number, context_id: number): Promise<unknown> {
    const group = { context_id, group_id };
    return this.httpHandler.postChange(`kmxdata/setting/groups?${queryStringGenerator(group)}`, group);
  }

  disableGroup(group_id: number, context_id: number): Promise<unknown> {
    const query = queryStringGenerator({ context_id, group_id });
    return this.httpHandler.deleteItem(`kmxdata/setting/groups?${query}`);
  }
}
