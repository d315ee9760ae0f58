import { Injectable, inject } from '@angular/core';

import type { Employee, NewEmployee, Shop } from '../../../contract/training';
import type { ListQuery, ListReply } from '../../core/paged-list';
import { TrainingServer } from '../../core/training-server';
import { filled } from '../../session/filled';
import { HttpHandler } from '../../session/http-handler';
import { queryStringGenerator } from '../../session/query-string';
import { Scope, TrainingScope } from '../training-scope';

/** Filters for the people or things in a registry. */
export interface EmployeeFilters {
  role?: string;
  status?: Employee['status'];
  contract?: string;
}

/** Requests for the people or things in a registry. */
@Injectable({ providedIn: 'root' })
export class KmxEmployeesService {
  private readonly httpHandler = inject(HttpHandler);
  private readonly scope = inject(TrainingScope);
  private readonly trainingServer = inject(TrainingServer);

  /**
   * Returns all people or things, or those that match `open_search`. Pass `doc_category_id` when the user chooses who
   * has an attribute of that document category: the service expects it, but doesn't filter by it.
   */
  async getEmployees(
    open_search?: string,
    { place_id: placeId, context_id: contextId, app_uid }: Scope = this.scope,
    doc_category_id?: number,
  ): Promise<readonly Employee[]> {
    const query = queryStringGenerator({
      env: 'production',
      sort: 'last_name',
      order: 'asc',
      ...(doc_category_id !== undefined && { doc_category_id }),
      ...(open_search !== undefined && { open_search, search_in: 'employees' }),
      placeId,
      contextId,
      ...(doc_category_id !== undefined && { app_uid }),
    });
    return (await this.list(query)).items;
  }

  async getPage(
    { page, perPage, search }: ListQuery,
    { role, status, contract }: EmployeeFilters,
  ): Promise<ListReply<Employee>> {
    const { app_uid, place_id: placeId, context_id: contextId } = this.scope;
    const query = queryStringGenerator({
      env: 'production',
      sort: 'last_name',
      order: 'asc',
      page,
      per_page: perPage,
      placeId,
      app_uid,
      contextId,
      open_search_type_value: role,
      open_search: search || undefined,
      status,
      ...(contract !== undefined && { search_contact_type_value: contract }),
    });
    const { items, total_count } = await this.list(query);
    return { data: items, total: total_count };
  }

  async getShops(): Promise<readonly Shop[]> {
    const shops = this.trainingServer.get<{ items: Shop[] }>('shops?env=production');
    return (await filled(shops, { items: [{ ref_id: '', title: '' }] })).items;
  }

  createEmployee(employee: NewEmployee, scope: Scope): Promise<unknown> {
    const [path, body] = ['kmxdata/employee?env=production', { ...employee, ...scope }];
    return employee.action === 'EDIT'
      ? this.httpHandler.postChange(path, body)
      : this.httpHandler.post(path, body);
  }

  private list(query: string): Promise<{ items: Employee[]; total_count: number }> {
    return filled(this.trainingServer.get(`employees?${query}`), {
      items: [{ first_name: '', last_name: '', contact_types: [] }],
      total_count: 0,
    });
  }
}
