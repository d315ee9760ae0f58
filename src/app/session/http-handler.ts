import { HttpClient } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';

import { ENVIRONMENT_GLOBALS } from '../startup/environment-globals';
import { Translations } from '../startup/translations';
import { strict } from './failure-styles';

type Query = Record<string, string | number | boolean>;

/** Requests to the service. Each rejects with a `RequestFailure` whose text the user can be shown. */
@Injectable({ providedIn: 'root' })
export class HttpHandler {
  private readonly http = inject(HttpClient);
  private readonly base = inject(ENVIRONMENT_GLOBALS).VN_API_URL;
  private readonly translations = inject(Translations);

  get<Reply>(url: string, params?: Query): Promise<Reply> {
    return this.send('GET', url, { params });
  }

  post<Reply>(url: string, body: unknown): Promise<Reply> {
    return this.send('POST', url, { body });
  }

  put<Reply>(url: string, body: unknown): Promise<Reply> {
    return this.send('PUT', url, { body });
  }

  deleteItem<Reply>(url: string, params?: Query): Promise<Reply> {
    return this.send('DELETE', url, { params });
  }

  private send<Reply>(
    method: string,
    url: string,
    options: { params?: Query; body?: unknown },
  ): Promise<Reply> {
    const request = this.http.request(method, this.base + url, options);
    return strict(request, this.translations.get('NOTIFICATIONS.ON_ERROR'));
  }
}
