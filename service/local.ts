/*
 * Lets a developer or a test steer the running service over HTTP and look at what it has recorded.
 * Each request first passes the middleware, which answers 403 unless the connection and the host
 * names are local. The handlers are thin: they read the JSON body or the path and call the modules
 * that hold the state. `/reset` calls several of these modules in one go.
 */
import { Hono } from 'hono';

import { release } from './client-files';
import { resetData } from './data/kept';
import { breakLiveConnections, sendLive } from './live';
import { forgetPushes, latestPushes, push } from './push/pushes';
import { fileResponse } from './requests/file-response';
import { NodeEnv, forgetRequests, notedRequests } from './requests/noted';
import { addSwitch, endAllSwitches, endSwitch } from './requests/switches';
import { charges } from './subjects/billing/payment-requests';
import { endTalk, startTalk } from './subjects/messages/talk';
import { personFor } from './subjects/people/data';
import { sheetsToTry } from './subjects/training/first-data/sheets';

/**
 * Written as `URL.hostname` gives them: without a port, and with brackets around an IPv6 address.
 */
const LOOPBACK_NAMES = ['localhost', '127.0.0.1', '[::1]'];

/** Controls for developers and tests, such as simulated failures. The real service has none of these URLs. */
export const local = new Hono<NodeEnv>();

// Refuse pages of other sites: they could send requests to this machine too, even under a host name that points to it.
local.use(async (c, next) => {
  const { remoteAddress = '' } = c.env.incoming.socket;
  const origin = c.req.header('Origin');
  // Without an `Origin` header, only the host in the request's own URL is checked. With one, both
  // names must be local.
  const names = [c.req.url, ...(origin === undefined ? [] : [origin])].map(hostname);
  if (
    !/^(::ffff:)?127\.|^::1$/.test(remoteAddress) ||
    !names.every((name) => LOOPBACK_NAMES.includes(name))
  ) {
    return c.json({ error: 'Only for pages of this machine' }, 403);
  }
  return next();
});

local.post('/switch', async (c) => c.json({ id: addSwitch(await c.req.json()) }));
local.delete('/switch/:id', (c) => {
  const ended = endSwitch(Number(c.req.param('id')));
  return ended ? c.json({}) : c.json({ error: 'No such switch' }, 404);
});
local.get('/sheets/:name', (c) => {
  const name = c.req.param('name');
  // Without `hasOwn`, a name such as `constructor` would find an inherited function and call it.
  const sheet = Object.hasOwn(sheetsToTry, name) && sheetsToTry[name]();
  return sheet ? fileResponse(new File([sheet], name)) : c.json({ error: 'No such sheet' }, 404);
});
local.get('/requests', (c) => c.json(notedRequests()));
local.get('/charges', (c) => c.json(charges()));
local.get('/pushes', (c) => c.json(latestPushes()));
local.post('/push', async (c) => {
  const { user, title, message } = await c.req.json();
  push(personFor(user), { title: String(title ?? ''), message: String(message ?? '') });
  return c.json({});
});
local.post('/live', async (c) => {
  // `channel` only selects the receivers; all other fields of the body form the event.
  const { channel, ...event } = await c.req.json();
  sendLive(channel, event);
  return c.json({});
});
local.post('/drop-live', (c) => {
  breakLiveConnections();
  return c.json({});
});
local.post('/talk', async (c) => {
  const { listener, ...talk } = await c.req.json();
  startTalk({ ...talk, listener: listener && personFor(listener) });
  return c.json({});
});
local.delete('/talk', (c) => {
  endTalk();
  return c.json({});
});
local.post('/release', async (c) => {
  const { build } = await c.req.json();
  // Any value other than `development`, even a missing one, selects `client`.
  release(build === 'development' ? build : 'client');
  return c.json({});
});
local.post('/reset', (c) => {
  release('client');
  endTalk();
  resetData();
  endAllSwitches();
  forgetRequests();
  forgetPushes();
  return c.json({});
});

/**
 * An address that can't be parsed, such as the origin `null`, gives a name outside
 * `LOOPBACK_NAMES`, so it is refused instead of throwing.
 */
function hostname(address: string): string {
  return URL.canParse(address) ? new URL(address).hostname : '';
}
