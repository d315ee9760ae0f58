import { HttpErrorResponse } from '@angular/common/http';
import { Observable, firstValueFrom } from 'rxjs';

import { inUsualForm } from './usual-form';

/** What the service refused or the network broke, in words for the user. */
export interface RequestFailure {
  error: string;
  /** 600 and 601: a quota is reached. */
  error_code?: number;
  /** Nobody refused anything: no answer came, or none that can be read. Asking again may help. */
  unanswered?: true;
}

/** Whether a body that came back as a success tells a failure. An empty text is none. */
export function isRefusal(body: unknown): body is RequestFailure {
  return typeof body === 'object' && body !== null && 'error' in body && Boolean(body.error);
}

/**
 * What the user is told of anything that was thrown. Whatever is no `RequestFailure` is a fault of our own, such as
 * an answer that we cannot read: it should be thrown on, to be reported.
 */
export const shownFailure = (thrown: unknown, otherwise: string): RequestFailure =>
  isRefusal(thrown) ? thrown : { error: otherwise, unanswered: true };

/** In milliseconds: after that long no answer is expected any more. */
export const PATIENCE = 30_000;

/**
 * The answer as views read it. Rejects with a `RequestFailure` whatever went wrong, also when nothing came back. What is
 * a file on its way has no limit: `Infinity`.
 */
export async function strict<Reply>(
  request: Observable<unknown>,
  otherwise: string,
  patience = PATIENCE,
): Promise<Reply> {
  const body = await firstValueFrom(within(patience, request)).catch((failure) =>
    isTurnedAway(failure) ? ({ error: otherwise } satisfies RequestFailure) : null,
  );
  if (isRefusal(body)) {
    throw isReadable(body.error) ? body : { ...body, error: otherwise };
  }
  if (!body) {
    throw { error: otherwise, unanswered: true } satisfies RequestFailure;
  }
  return (inUsualForm(body) ?? {}) as Reply;
}

/** Gives a request up after so many milliseconds: a connection may break without a word. */
const within = (patience: number, request: Observable<unknown>): Observable<unknown> =>
  new Observable((waiting) => {
    const limit = patience < Infinity ? setTimeout(() => waiting.error(), patience) : undefined;
    waiting.add(() => clearTimeout(limit));
    waiting.add(request.subscribe(waiting));
  });

/** A refusal may hold the words of a machine behind the service: a record, or a whole page. */
const isReadable = (error: unknown): boolean => typeof error === 'string' && !/^\s*<[a-z!]/i.test(error);

/** The service has answered, and done nothing: asking again would not help. */
const isTurnedAway = (failure: unknown): boolean =>
  failure instanceof HttpErrorResponse && [401, 403].includes(failure.status);
