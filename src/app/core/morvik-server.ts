import { Injectable, inject } from '@angular/core';
import { Observable, defer, switchMap } from 'rxjs';

import { RequestDetails, Server } from '../session/server';
import { ENVIRONMENT_GLOBALS } from '../startup/environment-globals';
import { MORVIK_JOBS } from './apps';
import { BoxSyncService } from './box-sync-service';
import { sign } from './sign';
import { WidgetMetadataService } from './widget-metadata-service';

/**
 * The server of the Morvik apps, which stores the jobs and working hours of a production. It accepts only signed
 * requests; the signature covers URL and body.
 */
@Injectable({ providedIn: 'root' })
export class MorvikServer extends Server {
  private readonly openBox = inject(BoxSyncService).value;
  private readonly widgetMetadataService = inject(WidgetMetadataService);
  private readonly settings = inject(ENVIRONMENT_GLOBALS).MORVIK;
  protected readonly address = this.settings.url;

  /** Access token for the open box. The token of the app `MORVIK_JOBS` is valid for all Morvik apps. */
  get token(): string {
    const extraApps = this.openBox()?.extra_apps ?? [];
    return this.widgetMetadataService.getExtraToken(extraApps, MORVIK_JOBS) ?? '';
  }

  protected headers(): Record<string, string> {
    return { Authorization: `Bearer ${this.token}` };
  }

  /**
   * Returns an instance that keeps using the current box. Use it for work in several steps, as the user may open
   * another box in between.
   */
  copy(): this {
    return Object.create(this, { token: { value: this.token } }) as this;
  }

  /**
   * Signs and sends a request. Without a body the server expects a signature over `{}` for DELETE, and over `""`
   * otherwise.
   */
  protected override request<Reply>(
    method: string,
    url: string,
    question: RequestDetails,
    headers = this.headers(),
  ): Observable<Reply> {
    const { key, skip } = this.settings;
    const text = question.body === undefined ? undefined : JSON.stringify(question.body);
    const signed = text ?? (method === 'DELETE' ? '{}' : '""');
    const sent = { ...headers, ...(text !== undefined && { 'Content-Type': 'application/json' }) };
    return defer(() => sign(this.address + url + signed, key)).pipe(
      switchMap((token) =>
        super.request<Reply>(
          method,
          `${url}&token=${token}${skip === 'yes' ? '&skip=yes' : ''}`,
          { ...question, body: text },
          sent,
        ),
      ),
    );
  }
}
