import { HttpErrorResponse } from '@angular/common/http';
import { Observable, firstValueFrom, from } from 'rxjs';

import type { TextKey, Translations } from '../startup/translations';
import { inUsualForm } from './usual-form';

/** A value that somebody else has changed, so that the user has to decide anew. */
export interface ChangedValue {
  /** Label of its field. */
  readonly label: string;
  readonly now: unknown;
  /** The user's own version, if there is one. */
  readonly own?: unknown;
  /** Whether the value is the URL of a picture. */
  readonly isPicture?: boolean;
  /** Whether the value is formatted text. */
  readonly isMarkup?: boolean;
}

/** An error response of the service or a network failure, with a text for the user. */
export interface RequestFailure {
  error: string;
  /** 600 if the plan's storage is full, 601 if its limit of members is reached. The client handles no other codes. */
  error_code?: number;
  /** Set if no readable response arrived. Trying again may help. */
  unanswered?: true;
  /** Set if a new release has replaced code of this page. Trying again only helps after reloading the page. */
  isReplaced?: true;
  /** Set if the session had ended. That doesn't tell whether the user may do this, or what an earlier request has done. */
  isSessionOver?: true;
  /** Set if the item no longer exists, or is no longer shared with the user. Trying again would not help. */
  isGone?: true;
  /** Set if the request was not sent, because somebody else has changed these values since the user saw them. */
  changes?: readonly ChangedValue[];
}

/** A failure that the client finds by itself, and translates when it is shown. `name` is that of what it is about. */
export class OwnFailure {
  constructor(
    readonly text: TextKey,
    readonly name?: string,
    readonly unanswered?: true,
  ) {}
}

/** Whether a response body or a caught failure contains an error message. An empty `error` doesn't count. */
export function isRefusal(body: unknown): body is RequestFailure {
  return typeof body === 'object' && body !== null && 'error' in body && Boolean(body.error);
}

/** Whether a request was refused or not sent, so that it has changed nothing. After a lost response, nobody knows. */
export const isRefused = (failure: unknown): boolean =>
  (failure instanceof OwnFailure || isRefusal(failure)) && !failure.unanswered;

/** Whether a request was refused only because the session had ended. After the next login, the same request may succeed. */
export const isSessionOver = (failure: unknown): boolean =>
  isRefusal(failure) && failure.isSessionOver === true;

/**
 * Whether a caught value means a bug of the client. Callers should rethrow it, so that the browser reports it in the
 * console.
 */
export const isBug = (thrown: unknown): boolean => !isRefusal(thrown) && !(thrown instanceof OwnFailure);

/** Returns a caught failure as the user reads it. If it has no text of its own, `otherwise` is shown. */
export function shownFailure(
  thrown: unknown,
  translations: Pick<Translations, 'get'>,
  otherwise: TextKey = 'NOTIFICATIONS.ON_ERROR',
): RequestFailure {
  if (thrown instanceof OwnFailure) {
    const { text, name, unanswered } = thrown;
    return { error: [translations.get(text), name ?? []].flat().join(': '), unanswered };
  }
  return isRefusal(thrown) ? thrown : { error: translations.get(otherwise), unanswered: true };
}

/**
 * Resolves to `undefined` if the service refuses the request to this user. A missing response and an ended session are still
 * failures.
 */
export const unlessRefused = <Answer>(asked: Promise<Answer>): Promise<Answer | undefined> =>
  asked.catch((failure: unknown) => {
    if (isRefused(failure) && !isSessionOver(failure)) {
      return undefined;
    }
    throw failure;
  });

/**
 * Awaits something that is no request to the service, such as the script of another host, and turns its failure into a
 * `RequestFailure` with the text `otherwise`. `maxWait` is in milliseconds.
 */
export const fromElsewhere = <Result>(
  promise: Promise<Result>,
  otherwise: string,
  maxWait = Infinity,
): Promise<Result> =>
  firstValueFrom(withTimeout(maxWait, from(promise))).catch(() => {
    throw { error: otherwise, unanswered: true } satisfies RequestFailure;
  });

/**
 * Resolves with the normalized response. Any error rejects with a `RequestFailure`, whose text is `otherwise` if the
 * service sent none. `maxWait` is in milliseconds, `Infinity` for file uploads. `hasSession` tells whether the server denies
 * access by 401 once the user's session has ended.
 */
export async function strict<Reply>(
  request: Observable<unknown>,
  otherwise: string,
  maxWait: number,
  hasSession = false,
): Promise<Reply> {
  const body = await firstValueFrom(withTimeout(maxWait, request)).catch((failure) => {
    if (!isDenied(failure)) {
      return null;
    }
    const isSessionOver = hasSession && failure.status === 401;
    return (
      isSessionOver ? { error: otherwise, isSessionOver } : { error: otherwise }
    ) satisfies RequestFailure;
  });
  if (isRefusal(body)) {
    throw isReadable(body.error) ? body : { ...body, error: otherwise };
  }
  if (!body) {
    throw { error: otherwise, unanswered: true } satisfies RequestFailure;
  }
  return (inUsualForm(body) ?? {}) as Reply;
}

/** Adds a timeout in milliseconds, since a connection can break without an error. */
const withTimeout = <Reply>(maxWait: number, request: Observable<Reply>): Observable<Reply> =>
  new Observable((subscriber) => {
    const limit = maxWait < Infinity ? setTimeout(() => subscriber.error(), maxWait) : undefined;
    subscriber.add(() => clearTimeout(limit));
    subscriber.add(request.subscribe(subscriber));
  });

/**
 * Whether an error can be shown to the user. Servers behind the service may send a record or an HTML page instead of a
 * text.
 */
const isReadable = (error: unknown): boolean => typeof error === 'string' && !/^\s*<[a-z!]/i.test(error);

/** Whether the service has denied access. Trying again would not help. */
const isDenied = (failure: unknown): failure is HttpErrorResponse =>
  failure instanceof HttpErrorResponse && [401, 403].includes(failure.status);
