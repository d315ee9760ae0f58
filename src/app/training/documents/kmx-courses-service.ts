import { Injectable, inject } from '@angular/core';

import type { DocType, DocTypeKind, DocTypesReply } from '../../../contract/training';
import type { ListQuery } from '../../core/paged-list';
import { HttpHandler } from '../../session/http-handler';
import { path } from '../../session/path';
import { queryStringGenerator } from '../../session/query-string';
import { Defaults, withDefaults } from '../../session/with-defaults';
import type { TrainingIds } from '../open-training-ids';

/**
 * A changed field of a doc type. `parents`, the doc types that it renews, is sent as a plain list, any other value
 * inside of an object with the field's name, such as `{ title: 'Crane' }`.
 */
export type DocTypeChange =
  | { field: 'parents'; value: DocType['parents'] }
  | { field: Exclude<keyof DocType, 'id' | 'parents'>; value: Partial<DocType> };

/** Defaults for the fields that every response has. */
const changeDefaults = {
  title: '',
  expires_in: 0,
  duration: 0,
  required_by_law: 0,
  reference: '',
  note: '',
} satisfies Defaults<DocType>;

const docTypeDefaults = {
  ...changeDefaults,
  parents: [{ title: '' }],
  target_percentage: 0,
} satisfies Defaults<DocType>;

/** Requests for doc types: types of documents that people need, such as a licence. The API calls them courses. */
@Injectable({ providedIn: 'root' })
export class KmxCoursesService {
  private readonly httpHandler = inject(HttpHandler);

  /** Returns the doc types to choose from for new documents, without paging. With `type`, only those of these kinds. */
  getCourses(
    doc_category_id: number,
    { context_id, place_id, app_uid }: TrainingIds,
    type?: readonly DocTypeKind[],
  ): Promise<DocTypesReply> {
    const pairs = { env: 'production', context_id, place_id, doc_category_id, app_uid };
    return this.list(queryStringGenerator({ ...pairs, ...(type && { type }) }));
  }

  /** Returns the doc types of a category that others can renew, without paging. */
  getFirstIssues(
    doc_category_id: number,
    { context_id, place_id, app_uid }: TrainingIds,
  ): Promise<DocTypesReply> {
    const type: DocTypeKind = 'PRIMO CORSO';
    const pairs = { env: 'production', context_id, place_id, app_uid, doc_category_id, type };
    return this.list(queryStringGenerator(pairs));
  }

  /**
   * Returns all doc types that the table has, without paging. Since this request doesn't name the Oxel, the service may add
   * types that can't be chosen for new documents.
   */
  getAllCourses(doc_category_id: number, { context_id, app_uid }: TrainingIds): Promise<DocTypesReply> {
    return this.list(queryStringGenerator({ env: 'production', context_id, doc_category_id, app_uid }));
  }

  getCoursesPage(
    { by: sort, order, page, perPage: per_page, filters = {} }: ListQuery,
    doc_category_id: number,
    { context_id, app_uid }: TrainingIds,
  ): Promise<DocTypesReply> {
    const query = queryStringGenerator({
      env: 'production',
      context_id,
      sort,
      order,
      doc_category_id,
      page,
      per_page,
      app_uid,
      ...(filters['courses'] && { courses: String(filters['courses']).split(',') }),
    });
    return this.list(query);
  }

  /** `created` has only the fields that the user has filled in. */
  createCourse(
    created: Partial<DocType>,
    document_category_id: number,
    { context_id, app_uid }: TrainingIds,
  ): Promise<DocType> {
    const body = { ...created, context_id, app_uid, document_category_id };
    return withDefaults(this.httpHandler.post('kmxdata/courses?env=production', body), docTypeDefaults);
  }

  editCourse(
    id: number,
    changes: readonly DocTypeChange[],
    doc_cat_id: number,
    { context_id, app_uid }: TrainingIds,
  ): Promise<Partial<DocType>> {
    const query = queryStringGenerator({ env: 'production', context_id, app_uid, doc_cat_id });
    return withDefaults(
      this.httpHandler.patch(path`kmxdata/courses/${id}` + `?${query}`, changes),
      changeDefaults,
    );
  }

  deleteCourse(id: number, doc_cat_id: number, { context_id, app_uid }: TrainingIds): Promise<unknown> {
    const query = queryStringGenerator({ env: 'production', app_uid, context_id, doc_cat_id });
    return this.httpHandler.deleteItem(path`kmxdata/courses/${id}` + `?${query}`);
  }

  private list(query: string): Promise<DocTypesReply> {
    return withDefaults(this.httpHandler.get(`kmxdata/courses?${query}`), {
      items: [docTypeDefaults],
      total: Number,
      access_token_download: String,
    });
  }
}
