import { Injectable } from '@angular/core';

import type { Organization } from '../../../contract/tenant';
import { OrganizationSrv } from '../../session/organization-srv';

/** What only somebody who makes an organization asks for. The first page of all does without it. */
@Injectable({ providedIn: 'root' })
export class NewOrganizationSrv extends OrganizationSrv {
  /** A user name that nobody has yet. */
  suggestUsername(name: string): Promise<{ username: string }> {
    return this.httpHandler.post('organization/suggest-username', { name });
  }

  /** Rejects when somebody has it already. */
  checkUsername(username: string): Promise<unknown> {
    return this.httpHandler.post('organization/check-username', { username });
  }

  create(profile_data: readonly { key: string; value: unknown }[]): Promise<Organization> {
    return this.httpHandler.post('organization/create', { profile_data });
  }
}
