import { Context, Hono } from 'hono';
import { deleteCookie, getCookie, setCookie } from 'hono/cookie';

import { bases } from './requests/bases';
import { readFields } from './requests/serve';
import { issueToken, secondsFromNow, subjectOf } from './requests/tokens';
import { signOnPage } from './sign-on-page';
import { Person, people, personWithPassword } from './subjects/people/data';

const COOKIE = 'sign-on';
const TWELVE_HOURS = 12 * 3600;
const path = bases['sign-on'];

/** Single sign-on that several products share. A cookie tells which user is signed on in this browser. */
export const signOn = new Hono();

signOn.on(['GET', 'POST'], '/api.php', async (c) => {
  const { command, callback = '' } = c.req.query();
  if (command === 'attach') {
    return c.redirect(`//${otherHost(c)}${path}attached?callback=${encodeURIComponent(callback)}`);
  }
  if (command === 'login') {
    // A sign-on reads nothing but forms.
    const { username, password } = await c.req.parseBody();
    const { uid } = personWithPassword(username, password);
    return c.json({ uid, token: signOnAs(c, uid) });
  }
  if (command === 'logout') {
    signOff(c);
    return c.json({});
  }
  const token = getCookie(c, COOKIE) ?? '';
  const person = signedOnPerson(token);
  return person ? c.json({ id: person.id, uid: person.uid, token }) : c.body(null);
});

/** Answers on a host that isn't the client's, so that the client can't read it. */
signOn.get('/attached', (c) => {
  // Older pages run this response as a script (JSONP), so accept nothing but a function name.
  const name = /^[\w.$]+$/.exec(c.req.query('callback') ?? '')?.[0] ?? 'void';
  return c.body(`${name}({"success":"attached"});`, 200, { 'Content-Type': 'text/javascript' });
});

/** Returns this machine under its other name. Browsers treat that as another host. */
function otherHost(c: Context): string {
  const { host, hostname } = new URL(c.req.url);
  const others: Record<string, string> = { localhost: '127.0.0.1', '127.0.0.1': 'localhost' };
  return host.replace(hostname, others[hostname] ?? hostname);
}

/** Page where a developer chooses the signed-on user, as if that user had signed on in another product. */
signOn.get('/', (c) => c.html(signOnPage(signedOnPerson(getCookie(c, COOKIE) ?? ''))));
signOn.post('/', async (c) => {
  const { uid } = await readFields(c);
  if (uid) {
    signOnAs(c, String(uid));
  } else {
    signOff(c);
  }
  return c.redirect(c.req.path, 303);
});

/** Signs this browser on as the user. */
function signOnAs(c: Context, uid: string): string {
  const token = issueToken('sign-on', uid, secondsFromNow(TWELVE_HOURS));
  setCookie(c, COOKIE, token, { httpOnly: true, sameSite: 'Lax', path });
  return token;
}

function signOff(c: Context): void {
  deleteCookie(c, COOKIE, { path });
}

/** Returns the user that a sign-on token was issued for, or `undefined` if it is invalid. */
export function signedOnPerson(token: string): Person | undefined {
  const uid = subjectOf('sign-on', token);
  return people.all.find((person) => person.uid === uid);
}
