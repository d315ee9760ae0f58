/*
 * Starts loading the user's organizations at once and returns the `Loading` that receives them;
 * call it in an injection context, since it uses `inject`.
 */
import { inject } from '@angular/core';

import type { Organization } from '../../../contract/tenant';
import { Loading } from '../../core/loading';
import { OrganizationSrv } from '../../session/organization-srv';

export function myOrganizations(): Loading<readonly Organization[]> {
  const organizationSrv = inject(OrganizationSrv);
  const organizations = new Loading<readonly Organization[]>();
  void organizations.ask(() => organizationSrv.requestMyOrganizations());
  return organizations;
}
