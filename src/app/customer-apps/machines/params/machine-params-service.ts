import { Injectable, inject } from '@angular/core';

import type { MachineParam } from '../../../../contract/machines';
import type { AppIds } from '../../../core/open-app-ids';
import type { ListQuery } from '../../../core/paged-list';
import { HttpHandler } from '../../../session/http-handler';
import { path } from '../../../session/path';
import { queryStringGenerator } from '../../../session/query-string';
import { withDefaults } from '../../../session/with-defaults';
import type { MachineParameters } from '../machine-data-app';

@Injectable({ providedIn: 'root' })
export class MachineParamsService {
  private readonly httpHandler = inject(HttpHandler);

  getParams(
    { line, type }: MachineParameters,
    { by: sort, order }: Pick<ListQuery, 'by' | 'order'>,
    { context_id, app_uid }: AppIds,
  ): Promise<readonly MachineParam[]> {
    const query = queryStringGenerator({
      context_id,
      sort,
      order,
      ...(type && { [line === 'lenta' ? 'lenta_type' : 'morvik_type']: type }),
      app_uid,
    });
    return withDefaults(this.httpHandler.get(path`morvik/${line}/list/params` + `?${query}`), [
      { key: '', value: '' },
    ]);
  }

  /** The response doesn't contain the created parameter. */
  createParams(
    { line, type: lenta_type }: MachineParameters,
    param: Pick<MachineParam, 'key' | 'value'>,
    { context_id, app_uid }: AppIds,
  ): Promise<unknown> {
    const data = { ...param, context_id, app_uid, lenta_type };
    return this.httpHandler.post(path`morvik/${line}/param` + '?env=production', { data });
  }

  /** Sends the whole parameter, including fields that only the service understands. */
  updateParams(
    parameters: MachineParameters,
    param: MachineParam,
    appIds: AppIds,
  ): Promise<Partial<MachineParam>> {
    return withDefaults(this.httpHandler.put(addressOf(parameters, param.id, appIds), { data: param }), {
      key: String,
      value: String,
    });
  }

  deleteParams(parameters: MachineParameters, id: number, appIds: AppIds): Promise<unknown> {
    return this.httpHandler.deleteItem(addressOf(parameters, id, appIds));
  }
}

function addressOf({ line, type }: MachineParameters, id: number, { context_id, app_uid }: AppIds): string {
  const query = queryStringGenerator({
    env: 'production',
    context_id,
    app_uid,
    ...(type && { lenta_type: type }),
  });
  return path`morvik/${line}/param/${id}` + `?${query}`;
}
