import { Injectable, inject } from '@angular/core';

import type { Box, QuotaResources, ReceivedInvitation } from '../../contract/records';
import { HttpHandler } from '../session/http-handler';
import { path } from '../session/path';

/** Boxes, and how full the plans behind them are. */
@Injectable({ providedIn: 'root' })
export class PlcsExplSrv {
  private readonly httpHandler = inject(HttpHandler);

  getBox(objid: number | string): Promise<Box> {
    return this.httpHandler.post('place/update', { action: 'get-this', objid });
  }

  getInvitations(): Promise<ReceivedInvitation[]> {
    return this.httpHandler.get('received-invitations');
  }

  requestGlobalQuota(clusterShortName: string): Promise<QuotaResources> {
    return this.httpHandler.get(path`cluster/${clusterShortName}/user-resources`);
  }

  requestOrgGlobalQuota(organizationId: number): Promise<QuotaResources> {
    return this.httpHandler.get(path`organization/${organizationId}/resources`);
  }
}
