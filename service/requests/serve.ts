import { Context, Hono } from 'hono';

import type { Language } from '../../src/contract/basics';
import { SERVED } from '../pictures/addresses';
import { Session, sessionOf } from '../subjects/session/sessions';
import { fileResponse } from './file-response';
import { parseJson } from './parse-json';
import { Refusal } from './refusal';

/** One request as its handler sees it. */
export interface Ask {
  /** The values in the path, by name. */
  params: Record<string, string>;
  /** Only pairs that hold a value. */
  query: Record<string, string | undefined>;
  /** The members of the body, whether it came as JSON or as a form. */
  fields: Record<string, unknown>;
  language: Language;
}

export type SignedInAsk = Ask & Session;

/** What it hands back becomes the JSON answer, nothing becomes `{}`; a file or a text goes out as it is. */
type Handler<Asked> = (ask: Asked) => unknown;

/**
 * Requests that belong together. The key tells method, path and, where one path serves many purposes, the
 * action in the body: `POST group/update create`. Several subjects may share such a path.
 */
export interface Requests<Who = Session> {
  /** Answered to anybody. */
  open?: Record<string, Handler<Ask>>;
  /** Answered to those whom the base knows: people by their session, elsewhere apps by their token. */
  signedIn?: Record<string, Handler<Ask & Who>>;
}

/** All that is answered at one base, which knows in its own way who asks. */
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

/** What a handler throws: mostly a refusal, which is an ordinary answer. */
export function answerError(error: Error, c: Context): Response {
  if (error instanceof Refusal) {
    return c.json(error.body(languageOf(c)));
  }
  // A cancelled upload and a page that was left break their requests. That is no fault of ours.
  if ((error as NodeJS.ErrnoException).code !== 'ECONNRESET') {
    console.error(error);
  }
  return c.json({ error: 'The local service has failed. Its console says why.' }, 500);
}

/** The first one that fits answers: "user/upload" has to come before "user/:uid", whoever tells of them. */
function byAddress([one]: [string, unknown], [other]: [string, unknown]): number {
  const rank = (key: string) => key.replaceAll(':', '~');
  return rank(one) < rank(other) ? -1 : 1;
}

function register<Asked extends Ask>(
  api: Hono,
  requests: readonly Record<string, Handler<Asked>>[],
  read: (c: Context) => Promise<Asked>,
): void {
  for (const [key, handler] of requests.flatMap(Object.entries<Handler<Asked>>).sort(byAddress)) {
    const [method, path, action] = key.split(' ');
    api.on(method, `/${path}`, async (c, next) => {
      const ask = await read(c);
      if (action !== undefined && action !== ask.fields['action']) {
        return next();
      }
      return answered(c, (await handler(ask)) ?? {});
    });
  }
}

/** Records hold the addresses of files as paths. Whoever reads them may be a page of another origin. */
function answered(c: Context, answer: unknown): Response {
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
  // To look at each value of a long list takes longer than all else, and most tell of no file.
  const told = text.includes('"/') ? JSON.stringify(answer, (_, value) => withOrigin(value)) : text;
  return new Response(told, { headers: { 'content-type': 'application/json' } });
}

/** What came from here is known again when it is sent back. */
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

/** The members of a body that came as JSON or as a form. */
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
