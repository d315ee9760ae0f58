import { HttpClient, HttpErrorResponse, HttpEvent } from '@angular/common/http';
import { inject } from '@angular/core';
import { Observable, tap } from 'rxjs';

import { Translations } from '../startup/translations';
import { PATIENCE, RequestFailure, strict } from './failure-styles';
import { holdSession } from './hold-session';

type Query = Record<string, string | number | boolean>;

export interface Question {
  params?: Query;
  body?: unknown;
  responseType?: 'text';
  observe?: 'events';
  reportProgress?: true;
}

/** Requests to one server. Each rejects with a `RequestFailure` whose text the user can be shown. */
export abstract class Server {
  private readonly http = inject(HttpClient);
  private readonly translations = inject(Translations);
  /** In milliseconds, for one answer. */
  private readonly patience: number = PATIENCE;

  /** Ends in "/"; no path put behind it begins with one. */
  protected abstract readonly address: string;

  /** What tells this server who asks. No other one gets to see it. */
  protected abstract headers(): Record<string, string>;

  /** The same server, for what it has to compute, or to do to many things at once. */
  get patiently(): this {
    return Object.create(this, { patience: { value: 10 * PATIENCE } }) as this;
  }

  get<Reply>(url: string, params?: Query): Promise<Reply> {
    return this.send('GET', url, { params });
  }

  /** For an answer that is no JSON. `refusalIn` knows a refusal among such texts. */
  getText(url: string, params?: Query): Promise<string> {
    return this.send('GET', url, { params, responseType: 'text' });
  }

  post<Reply>(url: string, body: unknown): Promise<Reply> {
    return this.send('POST', url, { body });
  }

  /** For what takes long to send: tells how far it is, and hands on every answer as it comes. */
  upload(url: string, body: FormData): Observable<HttpEvent<unknown>> {
    return this.request('POST', url, { body, observe: 'events', reportProgress: true });
  }

  put<Reply>(url: string, body: unknown): Promise<Reply> {
    return this.change('PUT', url, body);
  }

  patch<Reply>(url: string, body: unknown): Promise<Reply> {
    return this.change('PATCH', url, body);
  }

  /** A change of what is there, where the service wants a POST for everything. */
  postChange<Reply>(url: string, body: unknown): Promise<Reply> {
    return this.change('POST', url, body);
  }

  deleteItem<Reply>(url: string, params?: Query): Promise<Reply> {
    return this.send('DELETE', url, { params });
  }

  protected request<Reply>(
    method: string,
    url: string,
    question: Question,
    headers = this.headers(),
  ): Observable<Reply> {
    return this.http
      .request(method, this.address + url, { ...question, headers })
      .pipe(
        tap({ error: ({ status }: HttpErrorResponse) => status === 401 && this.hasForgotten?.(headers) }),
      );
  }

  /** It no longer knows who sent these. Whoever asked hears of that later. */
  protected hasForgotten?(sent: Record<string, string>): void;

  /**
   * Done twice it is done once: when nobody knows how it ended, it is simply sent again. Whoever has waited in vain for long
   * is told instead.
   */
  private change<Reply>(method: string, url: string, body: unknown): Promise<Reply> {
    const checkSession = holdSession();
    // By the second time another app may be open, whose change this is not.
    const headers = this.headers();
    const begun = Date.now();
    const send = () => this.send<Reply>(method, url, { body }, headers);
    return send().catch((failure: RequestFailure) => {
      if (failure.unanswered && Date.now() - begun < this.patience / 2) {
        checkSession();
        return send();
      }
      throw failure;
    });
  }

  private send<Reply>(
    method: string,
    url: string,
    question: Question,
    headers?: Record<string, string>,
  ): Promise<Reply> {
    const request = this.request(method, url, question, headers);
    return strict(request, this.translations.get('NOTIFICATIONS.ON_ERROR'), this.patience);
  }
}
