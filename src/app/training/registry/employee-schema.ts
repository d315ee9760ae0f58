import { Injectable, inject } from '@angular/core';

import type { EmployeeSchemaView, SchemaField } from '../../../contract/training';
import { HttpHandler } from '../../session/http-handler';
import { queryStringGenerator } from '../../session/query-string';
import { Blank, filled } from '../../session/usual-form';
import { TrainingScope } from '../training-scope';

/** What stands for whatever the service leaves out. */
const blankField = { placeholder: '', disabled: false };
const blankView: Blank<EmployeeSchemaView> = {
  modules: [],
  listCol: [],
  updateCol: [],
  updateView: [{ label: '' }],
  updateRoleCol: [{ label: '' }],
  listProfile: [{ label: '' }],
  listMansione: [{ title: '' }],
  listDesignation: [{ title: '' }],
  newEmployeeSchema: {
    users: [{ placeholder: '', required: false }],
    contact_types: { value: [{ label: '' }] },
  },
  // A registry may do without any of its texts.
  registryView: { it: {} },
};

/** What the service tells of a registry: its fields, and how they are shown. */
@Injectable({ providedIn: 'root' })
export class EmployeeSchema {
  private readonly httpHandler = inject(HttpHandler);
  private readonly scope = inject(TrainingScope);

  getSchema(): Promise<SchemaField[]> {
    return filled(this.httpHandler.get(`kmxdata/schema/employee?${this.query()}`), [blankField]);
  }

  getSchemaView(): Promise<EmployeeSchemaView> {
    return filled(this.httpHandler.get(`kmxdata/schema/employee/list-view?${this.query()}`), blankView);
  }

  private query(): string {
    const { context_id, place_id, app_uid } = this.scope;
    return queryStringGenerator({ context_id, place_id, app_uid });
  }
}
