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

/** The sign-on that several products share. It knows the browser by a cookie. */
export const signOn = new Hono();

signOn.on(['GET', 'POST'], '/api.php', async (c) => {
  const { command, callback } = c.req.query();
  if (command === 'attach') {
    // Whatever else stood here would run as a script in the page.
    const name = /^[\w.$]+$/.test(callback) ? callback : 'void';
    return c.body(`${name}({"success":"attached"});`, 200, { 'Content-Type': 'text/javascript' });
  }
  if (command === 'login') {
    const { username, password } = await readFields(c);
    const { uid } = personWithPassword(username, password);
    return c.json({ uid, token: know(c, uid) });
  }
  if (command === 'logout') {
    forget(c);
    return c.json({});
  }
  const token = getCookie(c, COOKIE) ?? '';
  const person = signedOnPerson(token);
  return person ? c.json({ id: person.id, uid: person.uid, token }) : c.body(null);
});

/** A page to choose who the browser is, as if somebody had signed on in another product. */
signOn.get('/', (c) => c.html(signOnPage(signedOnPerson(getCookie(c, COOKIE) ?? ''))));
signOn.post('/', async (c) => {
  const { uid } = await readFields(c);
  if (uid) {
    know(c, String(uid));
  } else {
    forget(c);
  }
  return c.redirect(c.req.path, 303);
});

/** From now on the browser is theirs. */
function know(c: Context, uid: string): string {
  const token = issueToken('sign-on', uid, secondsFromNow(TWELVE_HOURS));
  setCookie(c, COOKIE, token, { httpOnly: true, sameSite: 'Lax', path });
  return token;
}

function forget(c: Context): void {
  deleteCookie(c, COOKIE, { path });
}

/** The account that a token of the sign-on stands for. */
export function signedOnPerson(token: string): Person | undefined {
  const uid = subjectOf('sign-on', token);
  return people.all.find((person) => person.uid === uid);
}
