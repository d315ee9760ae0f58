import { Injectable, inject } from '@angular/core';

import type { ForgeAppChoice } from '../../../../contract/training';
import { HttpHandler } from '../../../session/http-handler';
import { queryStringGenerator } from '../../../session/query-string';
import type { TrainingIds } from '../../open-training-ids';

/**
 * Requests for the choice of the app that shows the 3D models of a box. Such apps are registered at the external
 * viewer.
 */
@Injectable({ providedIn: 'root' })
export class ForgeAppsService {
  private readonly httpHandler = inject(HttpHandler);

  getAppList({ context_id, place_id }: TrainingIds): Promise<ForgeAppChoice> {
    const query = queryStringGenerator({ app_type: 'FORGE-AD', context_id, place_id });
    return this.httpHandler.get(`message/my/pbi-apps?${query}`);
  }

  /**
   * Saves which app shows the 3D models of a box. With `reset_all`, the service also processes existing models again,
   * with the key of this app.
   */
  updateAppList(
    { context_id, place_id, app_uid }: TrainingIds,
    user_connector_app_id: number,
    reset_all: 'YES' | 'NO',
  ): Promise<Pick<ForgeAppChoice, 'default_app'>> {
    const query = queryStringGenerator({
      app_type: 'FORGE-AD',
      context_id,
      place_id,
      app_uid,
      user_connector_app_id,
      reset_all,
    });
    return this.httpHandler.putOnce(`message/my/pbi-apps?${query}`, {});
  }
}
