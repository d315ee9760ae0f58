import { Injectable, inject } from '@angular/core';

import type { DocTypesReply } from '../../../contract/training';
import { HttpHandler } from '../../session/http-handler';
import { queryStringGenerator } from '../../session/query-string';
import { TrainingScope } from '../training-scope';

/** The doc types of a category, which the service calls courses. */
@Injectable({ providedIn: 'root' })
export class KmxCoursesService {
  private readonly httpHandler = inject(HttpHandler);
  private readonly scope = inject(TrainingScope);

  /** All of them. */
  getCourses(doc_category_id: number): Promise<DocTypesReply> {
    const { context_id, app_uid } = this.scope;
    const query = queryStringGenerator({ env: 'production', context_id, doc_category_id, app_uid });
    return this.httpHandler.get(`kmxdata/courses?${query}`);
  }
}
