import { HttpClient, HttpErrorResponse, HttpEvent } from '@angular/common/http';
import { inject } from '@angular/core';
import { Observable, tap } from 'rxjs';

import { Translations } from '../startup/translations';
import { RequestFailure, strict } from './failure-styles';
import { REQUEST_TIMEOUT_MS } from './request-timeout';
import type { UsualForm } from './usual-form';

/** Milliseconds within which a broken connection is likely to be a short failure. */
const AT_ONCE = 2000;

type Query = Record<string, string | number | boolean>;

export interface RequestDetails {
  params?: Query;
  body?: unknown;
  responseType?: 'text';
  observe?: 'events';
  reportProgress?: true;
}

/** Sends requests to one server. They reject with a `RequestFailure`, whose text can be shown to the user. */
export abstract class Server {
  private readonly http = inject(HttpClient);
  private readonly translations = inject(Translations);
  /** Timeout of a request in milliseconds. */
  private readonly timeout = inject(REQUEST_TIMEOUT_MS);

  /** Base URL. Ends in "/"; paths are appended without a leading slash. */
  protected abstract readonly address: string;

  /** Headers that authenticate the user at this server. They must not be sent to any other server. */
  protected abstract headers(): Record<string, string>;

  /** The same server with a ten times longer timeout, for requests that take long to process. */
  get withLongTimeout(): this {
    return Object.create(this, { timeout: { value: 10 * this.timeout } }) as this;
  }

  get<Reply extends UsualForm<Reply>>(url: string, params?: Query): Promise<Reply> {
    return this.send('GET', url, { params });
  }

  /** Requests plain text instead of JSON. `refusalIn` detects an error response in the text. */
  getText(url: string, params?: Query): Promise<string> {
    return this.send('GET', url, { params, responseType: 'text' });
  }

  post<Reply extends UsualForm<Reply>>(url: string, body: unknown): Promise<Reply> {
    return this.send('POST', url, { body });
  }

  /** Sends a form with files. Emits progress events and the response, which the caller has to check for errors. */
  upload(url: string, body: FormData): Observable<HttpEvent<unknown>> {
    return this.request('POST', url, { body, observe: 'events', reportProgress: true });
  }

  put<Reply extends UsualForm<Reply>>(url: string, body: unknown): Promise<Reply> {
    return this.change('PUT', url, body);
  }

  /** For a PUT that does more than store values: a second one would do that again, so only the user may repeat it. */
  putOnce<Reply extends UsualForm<Reply>>(url: string, body: unknown): Promise<Reply> {
    return this.send('PUT', url, { body });
  }

  patch<Reply extends UsualForm<Reply>>(url: string, body: unknown): Promise<Reply> {
    return this.change('PATCH', url, body);
  }

  /** For updates that the service expects as POST. Like `put`, it repeats the request if the connection breaks at once. */
  postChange<Reply extends UsualForm<Reply>>(url: string, body: unknown): Promise<Reply> {
    return this.change('POST', url, body);
  }

  deleteItem<Reply extends UsualForm<Reply>>(url: string, params?: Query): Promise<Reply> {
    return this.send('DELETE', url, { params });
  }

  protected request<Reply>(
    method: string,
    url: string,
    question: RequestDetails,
    headers = this.headers(),
  ): Observable<Reply> {
    return this.http
      .request(method, this.address + url, { ...question, headers })
      .pipe(
        tap({ error: ({ status }: HttpErrorResponse) => status === 401 && this.hasForgotten?.(headers) }),
      );
  }

  /** Called with the headers of a request that got a 401 response, before the caller's promise rejects. */
  protected hasForgotten?(sent: Record<string, string>): void;

  /**
   * Sends an idempotent request, and repeats it once if the connection breaks at once. Later, somebody else may have changed
   * the same record, and the repetition would undo that. So the user gets the failure, and the form compares anew.
   */
  private change<Reply>(method: string, url: string, body: unknown): Promise<Reply> {
    // Use the same headers for the retry. `MorvikServer`, for example, sends the token of the open box, and the user may have
    // opened another one by then.
    const headers = this.headers();
    const startedAt = Date.now();
    const send = () => this.send<Reply>(method, url, { body }, headers);
    return send().catch((failure: RequestFailure) => {
      if (failure.unanswered && Date.now() - startedAt < AT_ONCE) {
        return send();
      }
      throw failure;
    });
  }

  /** Sends a request once, and rejects with a `RequestFailure` if it fails or takes too long. */
  protected send<Reply>(
    method: string,
    url: string,
    question: RequestDetails,
    headers?: Record<string, string>,
  ): Promise<Reply> {
    const request = this.request(method, url, question, headers);
    const hasSession = this.hasForgotten !== undefined;
    return strict(request, this.translations.get('NOTIFICATIONS.ON_ERROR'), this.timeout, hasSession);
  }
}
