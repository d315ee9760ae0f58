/*
 * Requests one organization by its id, or the list of the user's own, through `HttpHandler`, which
 * sends the stored session token along if there is one.
 */
import { Injectable, inject } from '@angular/core';

import type { Organization } from '../../contract/tenant';
import { HttpHandler } from './http-handler';
import { path } from './path';
import { withDefaults } from './with-defaults';

@Injectable({ providedIn: 'root' })
export class OrganizationSrv {
  protected readonly httpHandler = inject(HttpHandler);

  requestOrganizationInfo(id: number): Promise<Organization> {
    return this.httpHandler.get(path`organization/${id}`);
  }

  /** Returns the organizations that the user belongs to. */
  requestMyOrganizations(): Promise<Organization[]> {
    return withDefaults(this.httpHandler.get('organization/my-list'), []);
  }
}
