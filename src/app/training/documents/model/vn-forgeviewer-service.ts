import { Injectable, inject } from '@angular/core';

import { HttpHandler } from '../../../session/http-handler';
import { queryStringGenerator } from '../../../session/query-string';
import { OpenTrainingIds } from '../../open-training-ids';

/** Access token for the viewer of 3D models. */
export interface ForgeToken {
  token: string;
}

/** Requests access tokens for the external viewer of 3D models. */
@Injectable({ providedIn: 'root' })
export class VnForgeviewerService {
  private readonly httpHandler = inject(HttpHandler);
  private readonly appIds = inject(OpenTrainingIds);

  /** The token is valid for half an hour. */
  getForgeToken(): Promise<ForgeToken> {
    const { context_id, place_id, app_uid } = this.appIds;
    const query = queryStringGenerator({ context_id, place_id, app_uid });
    return this.httpHandler.get(`forge-autodesk/get-token?${query}`);
  }
}
