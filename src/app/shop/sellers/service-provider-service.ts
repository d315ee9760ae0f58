import { Injectable, inject } from '@angular/core';

import type { ListedProvider, ProviderData, ProviderSaved, ServiceProvider } from '../../../contract/store';
import { HttpHandler } from '../../session/http-handler';
import { path } from '../../session/path';
import { withDefaults } from '../../session/with-defaults';
import { withBirthTimes } from './birth-days';

/** Requests for the sellers of the store, which are people or organizations. */
@Injectable({ providedIn: 'root' })
export class ServiceProviderService {
  private readonly httpHandler = inject(HttpHandler);

  /** Sellers that the user acts for. */
  list(): Promise<ListedProvider[]> {
    return withDefaults(this.httpHandler.get('service-provider'), [{ title: '' }]);
  }

  /** Sellers that the user can choose for a course or product in a box. */
  getSPByPlace(boxId: number): Promise<ListedProvider[]> {
    return withDefaults(this.httpHandler.get(path`context/${boxId}/service-providers`), [{ title: '' }]);
  }

  getSPByCluster(shortname: string): Promise<ListedProvider[]> {
    return withDefaults(this.httpHandler.get(path`cluster/${shortname}/service-providers`), []);
  }

  getProvider(id: number): Promise<ServiceProvider> {
    return withDefaults(this.httpHandler.get(path`service-provider/${id}`), { title: '' });
  }

  /** Creates a seller without the fields that are still empty: the service may refuse an empty text as a kind or a date. */
  create(data: ProviderData): Promise<ProviderSaved & { id: number }> {
    const filled = Object.entries(withBirthTimes(data)).filter(([, value]) => value !== '');
    return this.httpHandler.post('service-provider', { provider_data: Object.fromEntries(filled) });
  }

  update(id: number, data: ProviderData): Promise<ProviderSaved> {
    return this.httpHandler.put(path`service-provider/${id}`, { provider_data: withBirthTimes(data) });
  }

  getOrders(id: number): Promise<unknown> {
    return this.httpHandler.get(path`service-provider/${id}/orders`);
  }

  getAdmins(id: number): Promise<unknown> {
    return this.httpHandler.get(path`service-provider/${id}/admins`);
  }

  getPeople(id: number): Promise<unknown> {
    return this.httpHandler.get(path`service-provider/${id}/people`);
  }

  getOrganizationAdmins(organizationId: number, type: string): Promise<unknown> {
    return this.httpHandler.get(path`organization/${organizationId}/admins/type/${type}`);
  }

  /** What the user may do with a seller. */
  getProviderPermission(id: number): Promise<unknown> {
    return this.httpHandler.get(path`service-provider/${id}/permission`);
  }

  getTermsConditions(id: number): Promise<unknown> {
    return this.httpHandler.get(path`service-provider/${id}/terms-conditions`);
  }

  addTermsConditions(id: number, terms: unknown): Promise<unknown> {
    return this.httpHandler.post(path`service-provider/${id}/terms-conditions`, terms);
  }

  editTermsConditions(id: number, terms: unknown): Promise<unknown> {
    return this.httpHandler.patch(path`service-provider/${id}/terms-conditions`, terms);
  }

  getTransactionInvoices(id: number): Promise<unknown> {
    return this.httpHandler.get(path`service-provider/${id}/transaction/list/invoices`);
  }

  /** Token with which a seller's own software can use the service's API. */
  getAPIToken(id: number): Promise<unknown> {
    return this.httpHandler.get(path`external/token/${id}`);
  }

  requestAPIToken(wanted: unknown): Promise<unknown> {
    return this.httpHandler.post('external/token', wanted);
  }

  /** Renews the token: the old one may not work any more. */
  updateAPIToken(token: unknown): Promise<unknown> {
    return this.httpHandler.putOnce('external/token', token);
  }
}
