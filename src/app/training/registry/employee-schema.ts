import { Injectable, inject } from '@angular/core';

import type { EmployeeSchemaView, SchemaField } from '../../../contract/training';
import { Blank, filled } from '../../session/filled';
import { HttpHandler } from '../../session/http-handler';
import { queryStringGenerator } from '../../session/query-string';
import { TrainingScope } from '../training-scope';

/** Defaults for fields that the service may leave out. */
const blankField = { placeholder: '', disabled: false };
const blankView: Blank<EmployeeSchemaView> = {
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
};

/** Requests for the schema of a registry of people or things: its fields, and how they are displayed. */
@Injectable({ providedIn: 'root' })
export class EmployeeSchema {
  private readonly httpHandler = inject(HttpHandler);
  private readonly scope = inject(TrainingScope);

  getSchema(): Promise<SchemaField[]> {
    return filled(this.httpHandler.get(`kmxdata/schema/employee?${this.query()}`), [blankField]);
  }

  /** Returns the columns, filters and labels of the registry. Each category of documents can have its own. */
  getSchemaView(category?: number): Promise<EmployeeSchemaView> {
    return filled(
      this.httpHandler.get(`kmxdata/schema/employee/list-view?${this.query(category)}`),
      blankView,
    );
  }

  private query(doc_category_id?: number): string {
    const { context_id, place_id, app_uid } = this.scope;
    return queryStringGenerator({
      context_id,
      place_id,
      ...(doc_category_id !== undefined && { doc_category_id }),
      app_uid,
    });
  }
}
