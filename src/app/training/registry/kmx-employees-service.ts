import { Injectable, inject } from '@angular/core';

import type { Employee, NamedItem, NewEmployee, Shop } from '../../../contract/training';
import type { ListQuery } from '../../core/paged-list';
import { TrainingServer } from '../../core/training-server';
import { HttpHandler } from '../../session/http-handler';
import { queryStringGenerator } from '../../session/query-string';
import { withDefaults } from '../../session/with-defaults';
import type { TrainingIds } from '../open-training-ids';

/** Filters for the people or things in a registry. */
export interface EmployeeFilters {
  role?: string;
  status?: Employee['status'];
  contract?: string;
}

const nameDefaults = { first_name: '', last_name: '' };

/** Removes what servers write as `false` because it is missing. Which fields there are depends on the registry. */
const withoutFalse = (item: Employee): Employee =>
  Object.fromEntries(Object.entries(item).filter(([, value]) => value !== false)) as unknown as Employee;

/** Requests for the people or things in a registry. */
@Injectable({ providedIn: 'root' })
export class KmxEmployeesService {
  private readonly httpHandler = inject(HttpHandler);
  private readonly trainingServer = inject(TrainingServer);

  /**
   * Returns the names of all people or things, or of those that match `open_search`. Pass `doc_category_id` when the
   * user chooses who has an attribute of that document category: the service expects it, but doesn't filter by it.
   */
  async getEmployees(
    open_search: string | undefined,
    appIds: TrainingIds,
    doc_category_id?: number,
  ): Promise<readonly NamedItem[]> {
    const query = queryStringGenerator({
      env: 'production',
      sort: 'last_name',
      order: 'asc',
      ...(doc_category_id !== undefined && { doc_category_id }),
      ...(open_search !== undefined && { open_search, search_in: 'employees' }),
      placeId: appIds.place_id,
      contextId: appIds.context_id,
      ...(doc_category_id !== undefined && { app_uid: appIds.app_uid }),
    });
    const reply = this.trainingServer.as(appIds).get<{ items: NamedItem[] }>(`employees?${query}`);
    return (await withDefaults(reply, { items: [nameDefaults] })).items;
  }

  /** Returns a page of the registry, with everything that it knows about each person or thing. */
  async getPage(
    { page, perPage, search }: ListQuery,
    { role, status, contract }: EmployeeFilters,
    appIds: TrainingIds,
  ): Promise<{ data: readonly Employee[]; total?: number }> {
    const query = queryStringGenerator({
      env: 'production',
      sort: 'last_name',
      order: 'asc',
      page,
      per_page: perPage,
      placeId: appIds.place_id,
      app_uid: appIds.app_uid,
      contextId: appIds.context_id,
      open_search_type_value: role,
      open_search: search || undefined,
      status,
      ...(contract !== undefined && { search_contact_type_value: contract }),
    });
    const reply = this.trainingServer
      .as(appIds)
      .get<{ items: Employee[]; total_count?: number }>(`employees?${query}`);
    const defaults = { ...nameDefaults, contact_types: [] };
    const { items, total_count } = await withDefaults(reply, { items: [defaults], total_count: Number });
    return { data: items.map(withoutFalse), total: total_count };
  }

  async getShops(appIds: TrainingIds): Promise<readonly Shop[]> {
    const shops = this.trainingServer.as(appIds).get<{ items: Shop[] }>('shops?env=production');
    return (await withDefaults(shops, { items: [{ ref_id: '', title: '' }] })).items;
  }

  createEmployee(employee: NewEmployee, { context_id, app_uid, place_id }: TrainingIds): Promise<unknown> {
    const [path, body] = ['kmxdata/employee?env=production', { ...employee, context_id, app_uid, place_id }];
    return employee.action === 'EDIT'
      ? this.httpHandler.postChange(path, body)
      : this.httpHandler.post(path, body);
  }
}
