import { Injectable, inject } from '@angular/core';

import type { MachineParam } from '../../../../contract/machines';
import { AppPlace, AppScope } from '../../../core/app-scope';
import type { ListQuery } from '../../../core/paged-list';
import { filled } from '../../../session/filled';
import { HttpHandler } from '../../../session/http-handler';
import { path } from '../../../session/path';
import { queryStringGenerator } from '../../../session/query-string';
import type { MachineParameters } from '../machine-data-app';

@Injectable({ providedIn: 'root' })
export class MachineParamsService {
  private readonly httpHandler = inject(HttpHandler);
  private readonly scope = inject(AppScope);

  getParams(
    { line, type }: MachineParameters,
    { by: sort, order }: Pick<ListQuery, 'by' | 'order'>,
    { context_id, app_uid }: AppPlace = this.scope,
  ): Promise<readonly MachineParam[]> {
    const query = queryStringGenerator({
      context_id,
      sort,
      order,
      ...(type && { [line === 'lenta' ? 'lenta_type' : 'morvik_type']: type }),
      app_uid,
    });
    return filled(this.httpHandler.get(path`morvik/${line}/list/params` + `?${query}`), [
      { key: '', value: '' },
    ]);
  }

  /** The response doesn't contain the created parameter. */
  createParams(
    { line, type: lenta_type }: MachineParameters,
    param: Pick<MachineParam, 'key' | 'value'>,
    place: AppPlace,
  ): Promise<unknown> {
    const data = { ...param, ...place, lenta_type };
    return this.httpHandler.post(path`morvik/${line}/param` + '?env=production', { data });
  }

  /** Sends the whole parameter, including fields that only the service understands. */
  updateParams(
    parameters: MachineParameters,
    param: MachineParam,
    place: AppPlace,
  ): Promise<Partial<MachineParam>> {
    return filled(this.httpHandler.put(addressOf(parameters, param.id, place), { data: param }), {
      key: String,
      value: String,
    });
  }

  deleteParams(parameters: MachineParameters, id: number, place: AppPlace): Promise<unknown> {
    return this.httpHandler.deleteItem(addressOf(parameters, id, place));
  }
}

function addressOf({ line, type }: MachineParameters, id: number, { context_id, app_uid }: AppPlace): string {
  const query = queryStringGenerator({
    env: 'production',
    context_id,
    app_uid,
    ...(type && { lenta_type: type }),
  });
  return path`morvik/${line}/param/${id}` + `?${query}`;
}
