import { HttpClient } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';

import type { Organization } from '../../contract/tenant';
import { ENVIRONMENT_GLOBALS } from '../startup/environment-globals';
import { Translations } from '../startup/translations';
import { Outcome, fallback } from './failure-styles';
import { HttpHandler } from './http-handler';
import { path } from './path';

@Injectable({ providedIn: 'root' })
export class OrganizationSrv {
  private readonly http = inject(HttpClient);
  private readonly httpHandler = inject(HttpHandler);
  private readonly base = inject(ENVIRONMENT_GLOBALS).VN_API_URL;
  private readonly translations = inject(Translations);

  requestOrganizationInfo(id: string): Promise<Outcome<Organization> | null> {
    const request = this.http.get(this.base + path`organization/${id}`);
    return fallback(request, this.translations.get('NOTIFICATIONS.ON_ERROR'));
  }

  /** Those that the user belongs to, by their ids. */
  requestMyOrganizations(): Promise<Record<string, Organization>> {
    return this.httpHandler.get('organization/my-list');
  }
}
