import { Injectable, inject } from '@angular/core';

import type { EmployeeSchemaView, SchemaField } from '../../../contract/training';
import { HttpHandler } from '../../session/http-handler';
import { queryStringGenerator } from '../../session/query-string';
import { Defaults, withDefaults } from '../../session/with-defaults';
import type { TrainingIds } from '../open-training-ids';

/** Defaults for fields that the service may leave out. */
const fieldDefaults = { placeholder: '', disabled: false };
const viewDefaults: Defaults<EmployeeSchemaView> = {
  modules: [],
  listCol: [],
  updateCol: [],
  updateView: [{ label: '' }],
  updateRoleCol: [{ label: '' }],
  listProfile: [{ model: '', label: '' }],
  listMansione: [{ title: '' }],
  newEmployeeSchema: {
    users: [{ placeholder: '', required: false }],
    contact_types: { value: [{ label: '' }] },
  },
  // The service sends texts in Italian only, and may leave out any of them.
  registryView: { it: {} },
  module_schema: { mansione: () => [fieldDefaults], group: () => [fieldDefaults] },
};

/** Requests for the schema of a registry of people or things: its fields, and how they are displayed. */
@Injectable({ providedIn: 'root' })
export class EmployeeSchema {
  private readonly httpHandler = inject(HttpHandler);

  getSchema(appIds: TrainingIds): Promise<SchemaField[]> {
    return withDefaults(this.httpHandler.get(`kmxdata/schema/employee?${queryOf(appIds)}`), [fieldDefaults]);
  }

  /** Returns the columns, filters and labels of the registry. Each category of documents can have its own. */
  getSchemaView(appIds: TrainingIds, category?: number): Promise<EmployeeSchemaView> {
    return withDefaults(
      this.httpHandler.get(`kmxdata/schema/employee/list-view?${queryOf(appIds, category)}`),
      viewDefaults,
    );
  }
}

const queryOf = ({ context_id, place_id, app_uid }: TrainingIds, doc_category_id?: number): string =>
  queryStringGenerator({
    context_id,
    place_id,
    ...(doc_category_id !== undefined && { doc_category_id }),
    app_uid,
  });
