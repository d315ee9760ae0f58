import { Injectable, inject } from '@angular/core';

import type { MachineNodeValue, MachineOnOffRecord, RobotRecord } from '../../../contract/machines';
import type { Identified } from '../../core/merged';
import { OpenAppIds } from '../../core/open-app-ids';
import { ItemsPage, ListQuery, ListReply, itemsPage } from '../../core/paged-list';
import { HttpHandler } from '../../session/http-handler';
import { path } from '../../session/path';
import { queryStringGenerator } from '../../session/query-string';
import { numbered } from '../../ui/table/numbered';
import type { MachineDataApp } from './machine-data-app';

/** A row of the log: a production record of a robot, or a single value of any other machine. */
export type LogRow = Identified & Partial<MachineOnOffRecord & RobotRecord & MachineNodeValue>;

/** Loads what a machine has recorded on a day: when it was switched on and off, and its log. */
@Injectable({ providedIn: 'root' })
export class MachineLogService {
  private readonly httpHandler = inject(HttpHandler);
  private readonly appIds = inject(OpenAppIds);

  getNodeOnOff(
    { line, nodes }: MachineDataApp,
    { by: sort, order, page, perPage: per_page, of: { from_date } = {} }: ListQuery,
  ): Promise<ListReply<MachineOnOffRecord>> {
    const { context_id, app_uid } = this.appIds;
    const query = queryStringGenerator({
      context_id,
      ...(nodes ? { sort, order } : { per_page }),
      app_uid,
      from_date,
      ...(page > 1 && { page }),
    });
    return itemsPage(this.httpHandler.get(path`morvik/${line}/list/on-off` + `?${query}`), {
      verified: Number,
      program: String,
      program_name: String,
      work_piece_set_id: String,
    });
  }

  /** Loads the log: all records of a robot, or the values of one `node` of any other machine. */
  async getNodeDetail(
    { line }: MachineDataApp,
    { by: sort, order, page, perPage: per_page, of: { from_date, node } = {} }: ListQuery,
  ): Promise<ListReply<LogRow>> {
    const { context_id, app_uid } = this.appIds;
    const query = queryStringGenerator({ context_id, sort, order, page, per_page, app_uid, from_date });
    const address = node ? path`morvik/${line}/node/${node}` : path`morvik/${line}/list`;
    const { data, total } = await itemsPage(this.httpHandler.get<ItemsPage<LogRow>>(`${address}?${query}`), {
      barcode: String,
      program: String,
    });
    return { data: node ? numbered(data) : data, total };
  }
}
