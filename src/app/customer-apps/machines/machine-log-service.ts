import { Injectable, inject } from '@angular/core';

import type { MachineNodeValue, MachineOnOffRecord, RobotRecord } from '../../../contract/machines';
import { AppScope } from '../../core/app-scope';
import type { ListQuery, ListReply } from '../../core/paged-list';
import { HttpHandler } from '../../session/http-handler';
import { path } from '../../session/path';
import { queryStringGenerator } from '../../session/query-string';
import { pageOf } from '../items-page';
import type { MachineDataApp } from './machine-data-app';

/** What a machine has told of a day, "2026-03-05". */
@Injectable({ providedIn: 'root' })
export class MachineLogService {
  private readonly httpHandler = inject(HttpHandler);
  private readonly scope = inject(AppScope);

  async getNodeOnOff(
    { line, isRobot }: MachineDataApp,
    { by: sort, order, page, perPage: per_page }: ListQuery,
    from_date: string,
  ): Promise<ListReply<MachineOnOffRecord>> {
    const { context_id, app_uid } = this.scope;
    const query = queryStringGenerator({
      context_id,
      ...(isRobot ? { per_page } : { sort, order }),
      app_uid,
      from_date,
      ...(page > 1 && { page }),
    });
    return pageOf(await this.httpHandler.get(path`morvik/${line}/list/on-off` + `?${query}`));
  }

  /** Of a robot all records, of any other machine the values of one `node`. */
  async getNodeDetail<Row extends RobotRecord | MachineNodeValue>(
    { line }: MachineDataApp,
    { by: sort, order, page, perPage: per_page }: ListQuery,
    from_date: string,
    node?: string,
  ): Promise<ListReply<Row>> {
    const { context_id, app_uid } = this.scope;
    const query = queryStringGenerator({ context_id, sort, order, page, per_page, app_uid, from_date });
    const address = node ? path`morvik/${line}/node/${node}` : path`morvik/${line}/list`;
    return pageOf(await this.httpHandler.get(`${address}?${query}`));
  }
}
