import { Injectable, inject } from '@angular/core';

import { HttpHandler } from '../../../session/http-handler';
import { queryStringGenerator } from '../../../session/query-string';
import { TrainingScope } from '../../training-scope';

/** Access token for the viewer of 3D models. */
export interface ForgeToken {
  token: string;
}

/** Requests access tokens for the external viewer of 3D models. */
@Injectable({ providedIn: 'root' })
export class VnForgeviewerService {
  private readonly httpHandler = inject(HttpHandler);
  private readonly scope = inject(TrainingScope);

  /** The token is valid for half an hour. */
  getForgeToken(): Promise<ForgeToken> {
    const { context_id, place_id, app_uid } = this.scope;
    const query = queryStringGenerator({ context_id, place_id, app_uid });
    return this.httpHandler.get(`forge-autodesk/get-token?${query}`);
  }
}
