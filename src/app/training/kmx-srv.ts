/*
 * Loads the tabs and document categories of the open training app, and asks about the right to
 * edit one category. The first two requests take their ids from `OpenTrainingIds` at the moment of
 * the call, whereas the last one takes them from its caller.
 */
import { Injectable, inject } from '@angular/core';

import type { DocCategoriesReply, RegistryTabs } from '../../contract/training';
import { HttpHandler } from '../session/http-handler';
import { queryStringGenerator } from '../session/query-string';
import { withDefaults } from '../session/with-defaults';
import { OpenTrainingIds, TrainingIds } from './open-training-ids';

/** Requests for the tabs of the Records app, and for the categories of documents. */
@Injectable({ providedIn: 'root' })
export class KmxSrv {
  private readonly httpHandler = inject(HttpHandler);
  private readonly appIds = inject(OpenTrainingIds);

  getTabs(): Promise<RegistryTabs> {
    const { place_id, context_id, app_uid } = this.appIds;
    const query = queryStringGenerator({ place_id, context_id, app_uid });
    return withDefaults(this.httpHandler.get(`kmxdata/tabs?${query}`), {
      tabs: {
        tab1: { title: '' },
        tab2: { title: '', page_header: '' },
        tab3: { title: '', page_header: '' },
      },
    });
  }

  listDocCategory(): Promise<DocCategoriesReply> {
    const { place_id, context_id, app_uid } = this.appIds;
    const query = queryStringGenerator({ place_id, context_id, app_uid });
    // A category that comes without `can_edit` counts as not editable.
    return withDefaults(this.httpHandler.get(`kmxdata/category/list?${query}`), {
      items: [{ title: '', can_edit: false }],
    });
  }

  /**
   * The ids are a parameter so that a caller can pass a copy made earlier, which still names the
   * same box after the user opens another one. The reply is returned without defaults.
   */
  canEditDocCategory(doc_cat_id: number, { place_id, context_id, app_uid }: TrainingIds): Promise<unknown> {
    const query = queryStringGenerator({ place_id, doc_cat_id, context_id, app_uid });
    return this.httpHandler.get(`kmxdata/kelto/can-edit?${query}`);
  }
}
