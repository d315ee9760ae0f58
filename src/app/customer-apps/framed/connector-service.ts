import { Injectable, inject } from '@angular/core';

import { OpenAppIds } from '../../core/open-app-ids';
import { HttpHandler } from '../../session/http-handler';
import { queryStringGenerator } from '../../session/query-string';

/** Signs the user in to embedded apps, which run on other hosts. */
@Injectable({ providedIn: 'root' })
export class ConnectorService {
  private readonly httpHandler = inject(HttpHandler);
  private readonly appIds = inject(OpenAppIds);

  /** Returns a token that is valid only for the open app in the open box. */
  getAccessToken(): Promise<{ token?: string }> {
    const { context_id, app_uid } = this.appIds;
    const query = queryStringGenerator({ context_id, app_uid });
    return this.httpHandler.get(`product-services/access/AuthToken?${query}`);
  }
}
