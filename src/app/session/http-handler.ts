import { HttpClient, HttpContext } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { AsyncSubject, Observable } from 'rxjs';

import { ENVIRONMENT_GLOBALS } from '../startup/environment-globals';
import { Translations } from '../startup/translations';
import { RequestFailure, refusalIn, strict } from './failure-styles';
import { holdSession } from './hold-session';
import { SessionScope } from './session-scope';
import { AT_ONCE } from './one-by-one-interceptor';

type Query = Record<string, string | number | boolean>;

/** Requests to the service. Each rejects with a `RequestFailure` whose text the user can be shown. */
@Injectable({ providedIn: 'root' })
export class HttpHandler {
  private readonly http = inject(HttpClient);
  private readonly base = inject(ENVIRONMENT_GLOBALS).VN_API_URL;
  private readonly translations = inject(Translations);

  private readonly begun = new Map<string, Observable<unknown>>();
  private isAhead = false;

  constructor() {
    inject(SessionScope).join(() => this.forgetAhead());
  }

  /**
   * Sends at once what a screen will ask when its code has come. The first to ask the very same takes over
   * that answer, or that failure; `ask` itself hears nothing.
   */
  ahead(ask: () => void): void {
    this.isAhead = true;
    ask();
    this.isAhead = false;
  }

  /** What nobody has taken over by now would be old. */
  forgetAhead(): void {
    this.begun.clear();
  }

  get<Reply>(url: string, params?: Query): Promise<Reply> {
    return this.send('GET', url, { params });
  }

  /** For an answer that is no JSON. A refusal is all the same. */
  async getText(url: string, params?: Query): Promise<string> {
    const text = await this.send<string>('GET', url, { params, responseType: 'text' });
    const refusal = refusalIn(text);
    if (refusal) {
      throw refusal;
    }
    return text;
  }

  post<Reply>(url: string, body: unknown): Promise<Reply> {
    return this.send('POST', url, { body });
  }

  put<Reply>(url: string, body: unknown): Promise<Reply> {
    return this.change('PUT', url, body);
  }

  /** A change of what is there, where the service wants a POST for everything. */
  postChange<Reply>(url: string, body: unknown): Promise<Reply> {
    return this.change('POST', url, body);
  }

  deleteItem<Reply>(url: string, params?: Query): Promise<Reply> {
    return this.send('DELETE', url, { params });
  }

  /** Done twice it is done once: when nobody knows how it ended, it is simply sent again. */
  private change<Reply>(method: string, url: string, body: unknown): Promise<Reply> {
    const checkSession = holdSession();
    const send = () => this.send<Reply>(method, url, { body });
    return send().catch((failure: RequestFailure) => {
      if (failure.unanswered) {
        checkSession();
        return send();
      }
      throw failure;
    });
  }

  private send<Reply>(
    method: string,
    url: string,
    options: { params?: Query; body?: unknown; responseType?: 'text' },
  ): Promise<Reply> {
    const context = new HttpContext().set(AT_ONCE, this.isAhead);
    const request = this.http.request(method, this.base + url, { ...options, context });
    const question = JSON.stringify([method, url, options]);
    if (this.isAhead) {
      const answer = new AsyncSubject<unknown>();
      request.subscribe(answer);
      this.begun.set(question, answer);
      return new Promise(() => undefined);
    }
    const begun = this.begun.get(question);
    this.begun.delete(question);
    return strict(begun ?? request, this.translations.get('NOTIFICATIONS.ON_ERROR'));
  }
}
