import { Injectable } from '@angular/core';

import type { Organization } from '../../../contract/tenant';
import { OrganizationSrv } from '../../session/organization-srv';

/**
 * Requests that only the creation of an organization needs. They are kept out of `OrganizationSrv`, which is part of
 * the initial bundle.
 */
@Injectable({ providedIn: 'root' })
export class NewOrganizationSrv extends OrganizationSrv {
  /** Suggests a user name that is still available. */
  suggestUsername(name: string): Promise<{ username: string }> {
    return this.httpHandler.post('organization/suggest-username', { name });
  }

  /** Rejects if the user name is taken. */
  checkUsername(username: string): Promise<unknown> {
    return this.httpHandler.post('organization/check-username', { username });
  }

  create(profile_data: readonly { key: string; value: unknown }[]): Promise<Organization> {
    return this.httpHandler.post('organization/create', { profile_data });
  }
}
