import type { HttpBindings } from '@hono/node-server';
import { RESPONSE_ALREADY_SENT } from '@hono/node-server/utils/response';
import type { Context, MiddlewareHandler } from 'hono';

import { Base, bases } from './bases';
import { loosely } from './loosely';
import { parseJson } from './parse-json';
import { Effects, newestSwitch, takeSwitch } from './switches';

/** Gives handlers access to Node's own request. */
export interface NodeEnv {
  Bindings: HttpBindings;
}

interface NotedRequest {
  method: string;
  path: string;
  query: Record<string, string>;
  body: unknown;
  headers: Record<string, string>;
  /** HTTP status; 0 as long as no response was sent, and for good if the connection broke. */
  status: number;
}

const KEPT = 2000;
let noted: NotedRequest[] = [];

export const notedRequests = (): readonly NotedRequest[] => noted;

export function forgetRequests(): void {
  noted = [];
}

/**
 * Middleware that records each request to an API, and changes the response if a developer or test has set a switch for
 * such requests.
 */
export function recordRequests(base: Base): MiddlewareHandler<NodeEnv> {
  return async (c, next) => {
    const newest = newestSwitch();
    const { pathname, searchParams } = new URL(c.req.url);
    const request: NotedRequest = {
      method: c.req.method,
      path: pathname.slice(bases[base].length),
      query: Object.fromEntries(searchParams),
      body: undefined,
      headers: c.req.header(),
      status: 0,
    };
    noted.push(request);
    noted.splice(0, noted.length - KEPT);
    request.body = maskSecrets(await readBody(c, base));

    // Requests to the single sign-on have no `action` in the body but a `command` in the URL.
    const { action = request.query.command } = Object(request.body);
    const effects = takeSwitch({ newest, base, method: request.method, path: request.path, action }) ?? {};
    if (effects.delay) {
      await new Promise((resolve) => setTimeout(resolve, effects.delay));
    }
    if (effects.drop === true) {
      return breakConnection(c);
    }
    const answer = switchedAnswer(effects);
    if (answer) {
      c.res = answer;
    } else {
      await next();
    }
    if (effects.drop === 'answer') {
      c.res = breakConnection(c);
      return undefined;
    }
    if (effects.loose && c.res.headers.get('content-type')?.includes('json')) {
      c.res = Response.json(loosely(await c.res.json()), c.res);
    }
    request.status = c.res.status;
    return undefined;
  };
}

function switchedAnswer({ refuse, status, body, empty, type }: Effects): Response | undefined {
  if (empty) {
    return new Response(null);
  }
  if (type !== undefined) {
    return new Response(String(body), { headers: { 'Content-Type': type } });
  }
  if (status !== undefined) {
    return Response.json(body ?? {}, { status });
  }
  return refuse && Response.json(refuse);
}

/** Sends one stray byte first: browsers silently repeat a request whose connection closes without any data. */
function breakConnection(c: Context<NodeEnv>): Response {
  c.env.incoming.socket.end('-');
  return RESPONSE_ALREADY_SENT;
}

/** Names of fields that hold digits of a card or a password. */
const SECRET = /^(number|cvc|password|newPWR?)$/;

/**
 * Replaces each secret character by a dot. The length stays visible, which shows whether a code kept its leading zero.
 */
const maskSecrets = (body: unknown): unknown =>
  body &&
  JSON.parse(
    JSON.stringify(body, (name, value) => (SECRET.test(name) ? String(value).replace(/./gs, '•') : value)),
  );

/** Returns the body as the handler will see it. Of files and other binary data, only the size is recorded. */
async function readBody(c: Context, base: Base): Promise<unknown> {
  const bytes = await c.req.arrayBuffer();
  const type = c.req.header('content-type') ?? '';
  if (bytes.byteLength === 0) {
    return undefined;
  }
  if (type.includes('form')) {
    const fields = Object.entries(await c.req.parseBody());
    return Object.fromEntries(
      fields.map(([name, value]) => [name, value instanceof File ? { bytes: value.size } : value]),
    );
  }
  const isUpload = base === 'storage' && c.req.method === 'PUT';
  if (!isUpload && /json|text|xml/.test(type)) {
    const text = await c.req.text();
    return parseJson(text) ?? text;
  }
  return { bytes: bytes.byteLength };
}
