import { Context, Hono } from 'hono';

import type { Language } from '../../src/contract/basics';
import { SERVED } from '../pictures/addresses';
import { Session, sessionOf } from '../subjects/session/sessions';
import { fileResponse } from './file-response';
import { parseJson } from './parse-json';
import { Refusal } from './refusal';

/** A request as its handler sees it. */
export interface Ask {
  /** Values of the `:name` segments in the path. */
  params: Record<string, string>;
  /** Query parameters. Those without a value are left out. */
  query: Record<string, string | undefined>;
  /** Members of the body, which is either JSON or a form. */
  fields: Record<string, unknown>;
  language: Language;
}

export type SignedInAsk = Ask & Session;

/**
 * Returns what is sent as JSON; `undefined` becomes `{}`. A `File`, a `Response` or a text is not converted to JSON.
 */
type Handler<Asked> = (ask: Asked) => unknown;

/**
 * Endpoints of one subject, such as groups or messages. Each key names the method, the path and, if one path serves
 * several purposes, the `action` in the body: `POST group/update create`. Several subjects may share such a path.
 */
export interface Requests<Who = Session> {
  /** Requests that need no session or token. */
  open?: Record<string, Handler<Ask>>;
  /** Requests that need a valid session or, in the `training` and `morvik` APIs, the token of an app. */
  signedIn?: Record<string, Handler<Ask & Who>>;
}

/** Serves all requests of one API. `whoAsks` returns the session or app that sent the request, if it is valid. */
export function serve<Who extends object>(
  requests: readonly Requests<Who>[],
  whoAsks: (c: Context) => Who | undefined,
): Hono {
  const api = new Hono();
  register(
    api,
    requests.map(({ open = {} }) => open),
    readAsk,
  );
  api.use(async (c, next) => (whoAsks(c) ? next() : c.json({ error: 'Session over' }, 401)));
  register(
    api,
    requests.map(({ signedIn = {} }) => signedIn),
    async (c) => ({ ...(await readAsk(c)), ...whoAsks(c)! }),
  );
  api.all('*', (c) => c.json({ error: 'No such address' }, 404));
  return api;
}

/** Turns an error thrown by a handler into a response. Most are refusals, which are ordinary answers. */
export function answerError(error: Error, c: Context): Response {
  if (error instanceof Refusal) {
    return c.json(error.body(languageOf(c)));
  }
  // Cancelling an upload or leaving a page breaks a request. The service has not failed then.
  if ((error as NodeJS.ErrnoException).code !== 'ECONNRESET') {
    console.error(error);
  }
  return c.json({ error: 'The local service has failed. Its console says why.' }, 500);
}

/**
 * Sorts fixed segments before parameters, because the first matching route answers: "user/upload" before "user/:uid".
 */
function byPath([one]: [string, unknown], [other]: [string, unknown]): number {
  const rank = (key: string) => key.replaceAll(':', '~');
  return rank(one) < rank(other) ? -1 : 1;
}

function register<Asked extends Ask>(
  api: Hono,
  requests: readonly Record<string, Handler<Asked>>[],
  read: (c: Context) => Promise<Asked>,
): void {
  for (const [key, handler] of requests.flatMap(Object.entries<Handler<Asked>>).sort(byPath)) {
    const [method, path, action] = key.split(' ');
    api.on(method, `/${path}`, async (c, next) => {
      const ask = await read(c);
      if (action !== undefined && action !== ask.fields['action']) {
        return next();
      }
      return toResponse(c, (await handler(ask)) ?? {});
    });
  }
}

/**
 * Sends a response. Records store URLs of files as paths; the origin is added here, since the client may have another
 * one.
 */
function toResponse(c: Context, answer: unknown): Response {
  if (answer instanceof Response) {
    return answer;
  }
  if (answer instanceof File) {
    return fileResponse(answer, c.req.header('Range'));
  }
  const { origin } = new URL(c.req.url);
  const withOrigin = (value: unknown) =>
    typeof value === 'string' && SERVED.test(value) ? origin + value : value;
  if (typeof answer === 'string') {
    return c.text(String(withOrigin(answer)));
  }
  const text = JSON.stringify(answer);
  // Checking each value of a long list is slow, and most answers contain no path.
  const json = text.includes('"/') ? JSON.stringify(answer, (_, value) => withOrigin(value)) : text;
  return new Response(json, { headers: { 'content-type': 'application/json' } });
}

/** Turns URLs that the client sends back into paths again, so that they equal those in the records. */
function withPaths(fields: Record<string, unknown>, origin: string): Record<string, unknown> {
  const pathOf = (value: unknown) =>
    typeof value === 'string' && value.startsWith(origin) && SERVED.test(value.slice(origin.length))
      ? value.slice(origin.length)
      : value;
  return Object.fromEntries(Object.entries(fields).map(([name, value]) => [name, pathOf(value)]));
}

async function readAsk(c: Context): Promise<Ask> {
  return {
    params: c.req.param(),
    query: Object.fromEntries(
      Object.entries(c.req.query()).filter(([, value]) => value !== '' && value !== 'undefined'),
    ),
    fields: withPaths(await readFields(c), new URL(c.req.url).origin),
    language: languageOf(c),
  };
}

/** Reads the members of a JSON or form body. */
export async function readFields(c: Context): Promise<Record<string, unknown>> {
  if (c.req.header('content-type')?.includes('form')) {
    return c.req.parseBody();
  }
  return Object(parseJson(await c.req.text()));
}

function languageOf(c: Context): Language {
  const accepted = c.req.header('Accept-Language')?.startsWith('en') ? 'en' : 'it';
  return sessionOf(c)?.user.language ?? accepted;
}
