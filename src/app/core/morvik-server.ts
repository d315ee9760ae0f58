import { Injectable, inject } from '@angular/core';
import { Observable, defer, switchMap } from 'rxjs';

import { Question, Server } from '../session/server';
import { ENVIRONMENT_GLOBALS } from '../startup/environment-globals';
import { MORVIK_JOBS } from './apps';
import { BoxSyncService } from './box-sync-service';
import { sign } from './sign';
import { WidgetMetadataService } from './widget-metadata-service';

/**
 * The machines' own server, which answers the Morvik apps. It takes only what is signed: the address together with the
 * very text that is sent.
 */
@Injectable({ providedIn: 'root' })
export class MorvikServer extends Server {
  private readonly openBox = inject(BoxSyncService).value;
  private readonly widgetMetadataService = inject(WidgetMetadataService);
  private readonly settings = inject(ENVIRONMENT_GLOBALS).MORVIK;
  protected readonly address = this.settings.url;

  /** Of the box that is open now. That of its first app is good for all of them. */
  get token(): string {
    const extraApps = this.openBox()?.extra_apps ?? [];
    return this.widgetMetadataService.getExtraToken(extraApps, MORVIK_JOBS) ?? '';
  }

  protected headers(): Record<string, string> {
    return { Authorization: `Bearer ${this.token}` };
  }

  /** For what takes several steps: the same box is asked by the last one, also when another is open by then. */
  hold(): this {
    return Object.create(this, { token: { value: this.token } }) as this;
  }

  /** What is removed is told by its address. An empty record is signed with it, and not sent. */
  protected override request<Reply>(
    method: string,
    url: string,
    question: Question,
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
