import { Injectable, inject } from '@angular/core';

import type { Employee, NewEmployee, Shop } from '../../../contract/training';
import { TrainingServer } from '../../core/training-server';
import { HttpHandler } from '../../session/http-handler';
import { queryStringGenerator } from '../../session/query-string';
import { TrainingScope } from '../training-scope';

/** The registry of a box: people, or things of one kind. */
@Injectable({ providedIn: 'root' })
export class KmxEmployeesService {
  private readonly httpHandler = inject(HttpHandler);
  private readonly scope = inject(TrainingScope);
  private readonly trainingServer = inject(TrainingServer);

  /** All of them, or those that fit what was typed. */
  async getEmployees(open_search?: string): Promise<readonly Employee[]> {
    const { place_id: placeId, context_id: contextId } = this.scope;
    const query = queryStringGenerator({
      env: 'production',
      sort: 'last_name',
      order: 'asc',
      ...(open_search !== undefined && { open_search, search_in: 'employees' }),
      placeId,
      contextId,
    });
    const { items } = await this.trainingServer.get<{ items: Employee[] }>(`employees?${query}`);
    return items;
  }

  async getShops(): Promise<readonly Shop[]> {
    const { items } = await this.trainingServer.get<{ items: Shop[] }>('shops?env=production');
    return items;
  }

  createEmployee(employee: NewEmployee): Promise<unknown> {
    const { app_uid, place_id, context_id } = this.scope;
    const body = { ...employee, app_uid, place_id, context_id };
    return this.httpHandler.post('kmxdata/employee?env=production', body);
  }
}
