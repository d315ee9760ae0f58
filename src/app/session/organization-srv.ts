import { Injectable, inject } from '@angular/core';

import type { Organization } from '../../contract/tenant';
import { HttpHandler } from './http-handler';
import { path } from './path';

@Injectable({ providedIn: 'root' })
export class OrganizationSrv {
  private readonly httpHandler = inject(HttpHandler);

  requestOrganizationInfo(id: number | string): Promise<Organization> {
    return this.httpHandler.get(path`organization/${id}`);
  }

  /** Those that the user belongs to, by their ids. */
  requestMyOrganizations(): Promise<Record<string, Organization>> {
    return this.httpHandler.get('organization/my-list');
  }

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
