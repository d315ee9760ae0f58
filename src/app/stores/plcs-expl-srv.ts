/*
 * Sends requests for Oxels, invitations and quotas, and completes each typed reply with defaults
 * before callers see it. Where a field has only a type such as `Number`, its absence stays
 * visible; where it has a value, that value fills the gap. Creating an Oxel goes further and
 * merges the reply into what the user entered. Deletion passes its reply on as it is.
 */
import { Injectable, inject } from '@angular/core';

import type { Box, OxelRow } from '../../contract/boxes';
import type { ReceivedInvitation } from '../../contract/invitations';
import type { QuotaResources } from '../../contract/plans';
import type { AnyId } from '../core/ids';
import { boxDefaults } from '../core/open-box';
import { Auth } from '../session/auth';
import { HttpHandler } from '../session/http-handler';
import { path } from '../session/path';
import { Defaults, updated, withDefaults } from '../session/with-defaults';
import { BoxNames } from './box-names';
import { BoxValues, Created, OWN_BOX, createdTypes } from './scenario-srv';

/** A predefined structure of contexts for a new Oxel. */
export interface OxelTemplate {
  id: number;
  name: string;
  description: string;
}

/**
 * The quota fields have a type but no default, so a limit that the service leaves out stays absent
 * and isn't mistaken for 0.
 */
const boxWithQuotasDefaults: Defaults<Box> = {
  ...boxDefaults,
  used_space: Number,
  allowed_space: Number,
  used_members: Number,
  allowed_members: Number,
  used_space_global: Number,
  allowed_space_global: Number,
  used_members_global: Number,
  allowed_members_global: Number,
  used_space_context: Number,
};

/** The plan of a user or an organization. In contrast to that of a box, a missing limit means that it allows nothing. */
const planDefaults: Defaults<QuotaResources> = {
  // As a function, this default applies only to a quota that is present: `{ used_space: 5 }` gains
  // three zeros, but a reply without `quota` keeps none.
  quota: () => ({ used_space: 0, allowed_space: 0, used_members: 0, allowed_members: 0 }),
};

/** Requests for single boxes, for received invitations and for quotas. */
@Injectable({ providedIn: 'root' })
export class PlcsExplSrv {
  private readonly auth = inject(Auth);
  private readonly boxNames = inject(BoxNames);
  private readonly httpHandler = inject(HttpHandler);

  async getBox(objid: AnyId): Promise<Box> {
    // Called before the request starts; the function it returns is then applied to the completed
    // reply.
    const named = this.boxNames.request();
    const reply = this.httpHandler.post<Box>('place/update', { action: 'get-this', objid });
    return named(await withDefaults(reply, boxWithQuotasDefaults));
  }

  getTemplates(clusterShortName: string): Promise<OxelTemplate[]> {
    return withDefaults(this.httpHandler.get(path`place/templates/${clusterShortName}`), [
      { name: '', description: '' },
    ]);
  }

  /**
   * Builds the new row from the entered values and lets the reply override them where it has
   * usable ones, since it may contain little more than the id.
   */
  async create(
    oxel: BoxValues & {
      cell_image: string;
      cluster_id: number;
      organization_id?: number;
      template_id?: number;
    },
  ): Promise<OxelRow> {
    const { name, descr, image, cell_image: icon, cluster_id, organization_id } = oxel;
    // `action`, `objid` and `sesscheck` follow the spread, so that no entered value can replace
    // them.
    const form = { ...oxel, action: 'create', objid: '', sesscheck: this.auth.user()?.id };
    const reply = this.httpHandler.withLongTimeout.post<Created<OxelRow>[]>('place/create', form);
    // The reply is a list whose first row is the new Oxel. It must not be empty, because the id
    // exists nowhere else.
    const [created] = await withDefaults(reply, [createdTypes]);
    const known = { ...OWN_BOX, id: created.id, name, descr, image, icon, cluster_id, organization_id };
    return { ...updated<Omit<OxelRow, 'placetype'>>(known, created), placetype: 'place' };
  }

  deleteRequest(id: number): Promise<unknown> {
    return this.httpHandler.withLongTimeout.deleteItem(path`place/delete/${id}`);
  }

  getInvitations(): Promise<ReceivedInvitation[]> {
    // The single element describes every row of the list.
    return withDefaults(this.httpHandler.get('received-invitations'), [
      { from_name: '', from_img: '', group_name: '', place_name: '', place_img: '' },
    ]);
  }

  requestGlobalQuota(clusterShortName: string): Promise<QuotaResources> {
    return withDefaults(this.httpHandler.get(path`cluster/${clusterShortName}/user-resources`), planDefaults);
  }

  requestOrgGlobalQuota(organizationId: number): Promise<QuotaResources> {
    return withDefaults(this.httpHandler.get(path`organization/${organizationId}/resources`), planDefaults);
  }
}
