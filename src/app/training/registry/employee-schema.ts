import { Injectable, inject } from '@angular/core';

import type { EmployeeSchemaView, SchemaField } from '../../../contract/training';
import { HttpHandler } from '../../session/http-handler';
import { queryStringGenerator } from '../../session/query-string';
import { TrainingScope } from '../training-scope';

/** What the service tells of a registry: its fields, and how they are shown. */
@Injectable({ providedIn: 'root' })
export class EmployeeSchema {
  private readonly httpHandler = inject(HttpHandler);
  private readonly scope = inject(TrainingScope);

  getSchema(): Promise<SchemaField[]> {
    return this.httpHandler.get(`kmxdata/schema/employee?${this.query()}`);
  }

  getSchemaView(): Promise<EmployeeSchemaView> {
    return this.httpHandler.get(`kmxdata/schema/employee/list-view?${this.query()}`);
  }

  private query(): string {
    const { context_id, place_id, app_uid } = this.scope;
    return queryStringGenerator({ context_id, place_id, app_uid });
  }
}
