import { Injectable, inject } from '@angular/core';
import { AsyncSubject, Observable } from 'rxjs';

import { ENVIRONMENT_GLOBALS } from '../startup/environment-globals';
import { RequestDetails, Server } from './server';
import { SessionEvents } from './session-events';
import { SESSION_HEADER, STORED_TOKEN } from './session-token';

/** Requests to the service's main API, in the name of the signed-in user. */
@Injectable({ providedIn: 'root' })
export class HttpHandler extends Server {
  private readonly sessionEvents = inject(SessionEvents);
  protected readonly address = inject(ENVIRONMENT_GLOBALS).VN_API_URL;

  private readonly prefetched = new Map<string, Observable<unknown>>();
  private isPrefetching = false;

  constructor() {
    super();
    // If the session had expired before the page started, these are refusals. They must not fail the next session.
    this.sessionEvents.on('ended').subscribe(() => this.dropPrefetched());
  }

  /**
   * Prefetches data while the code of a screen is still loading. The requests made inside of `ask` are sent, but their
   * promises never settle. When the screen makes the same request, it gets the prefetched response or failure.
   */
  prefetch(ask: () => void): void {
    this.isPrefetching = true;
    ask();
    this.isPrefetching = false;
  }

  /** Drops prefetched responses that no screen has requested, since they would become stale. */
  dropPrefetched(): void {
    this.prefetched.clear();
  }

  protected headers(): Record<string, string> {
    const token = localStorage.getItem(STORED_TOKEN);
    return token ? { [SESSION_HEADER]: token } : {};
  }

  protected override hasForgotten(sent: Record<string, string>): void {
    this.sessionEvents.broadcast('auth-logoutRequired', { token: sent[SESSION_HEADER] });
  }

  protected override send<Reply>(
    method: string,
    url: string,
    question: RequestDetails,
    headers?: Record<string, string>,
  ): Promise<Reply> {
    if (!this.isPrefetching) {
      return super.send(method, url, question, headers);
    }
    const answer = new AsyncSubject<unknown>();
    this.request(method, url, question, headers).subscribe(answer);
    this.prefetched.set(keyOf(method, url, question), answer);
    // Nobody awaits this promise, so a rejection would only be reported as an uncaught error.
    return new Promise(() => undefined);
  }

  protected override request<Reply>(
    method: string,
    url: string,
    question: RequestDetails,
    headers?: Record<string, string>,
  ): Observable<Reply> {
    const key = keyOf(method, url, question);
    const prefetched = this.prefetched.get(key) as Observable<Reply> | undefined;
    this.prefetched.delete(key);
    return prefetched ?? super.request(method, url, question, headers);
  }
}

const keyOf = (...request: [method: string, url: string, question: RequestDetails]): string =>
  JSON.stringify(request);
