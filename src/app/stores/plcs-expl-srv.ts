import { Injectable, inject } from '@angular/core';

import type { Box, OxelRow } from '../../contract/boxes';
import type { ReceivedInvitation } from '../../contract/invitations';
import type { QuotaResources } from '../../contract/plans';
import type { AnyId } from '../core/ids';
import { blankBox } from '../core/open-box';
import { Auth } from '../session/auth';
import { filled } from '../session/filled';
import { HttpHandler } from '../session/http-handler';
import { path } from '../session/path';
import type { BoxWords } from './scenario-srv';

/** A predefined structure of contexts for a new Oxel. */
export interface OxelTemplate {
  id: number;
  name: string;
  description: string;
}

/** Requests for single boxes, for received invitations and for quotas. */
@Injectable({ providedIn: 'root' })
export class PlcsExplSrv {
  private readonly auth = inject(Auth);
  private readonly httpHandler = inject(HttpHandler);

  getBox(objid: AnyId): Promise<Box> {
    return filled(this.httpHandler.post('place/update', { action: 'get-this', objid }), blankBox);
  }

  getTemplates(clusterShortName: string): Promise<OxelTemplate[]> {
    return filled(this.httpHandler.get(path`place/templates/${clusterShortName}`), [
      { name: '', description: '' },
    ]);
  }

  async create(
    oxel: BoxWords & {
      cell_image: string;
      cluster_id: number;
      organization_id?: number;
      template_id?: number;
    },
  ): Promise<OxelRow> {
    const form = { ...oxel, action: 'create', objid: '', sesscheck: this.auth.user()?.id };
    const [created] = await filled(this.httpHandler.patiently.post<OxelRow[]>('place/create', form), [
      blankBox,
    ]);
    return created;
  }

  deleteRequest(id: number): Promise<OxelRow> {
    return this.httpHandler.patiently.deleteItem(path`place/delete/${id}`);
  }

  getInvitations(): Promise<ReceivedInvitation[]> {
    return filled(this.httpHandler.get('received-invitations'), [
      { from_name: '', from_img: '', group_name: '', place_name: '', place_img: '' },
    ]);
  }

  requestGlobalQuota(clusterShortName: string): Promise<QuotaResources> {
    return this.httpHandler.get(path`cluster/${clusterShortName}/user-resources`);
  }

  requestOrgGlobalQuota(organizationId: number): Promise<QuotaResources> {
    return this.httpHandler.get(path`organization/${organizationId}/resources`);
  }
}
