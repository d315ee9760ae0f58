/*
 * Checks how a session begins and ends, also when another window of the same browser changes the
 * shared storage. The tests answer HTTP requests by hand and so decide whether a reply comes
 * before or after a login, a sign-out or a change in storage. `logIn` and `ask` send requests of
 * this page, while `signInElsewhere` only writes to storage. Spies replace navigation by state and
 * the start of a new page, so that tests can count these calls without leaving the page.
 */
import { Location } from '@angular/common';
import { provideHttpClient, withInterceptors } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import type { MockInstance } from 'vitest';

import type { SessionUser } from '../../contract/session';
import { ENVIRONMENT_GLOBALS, readSettings } from '../startup/environment-globals';
import { Auth } from './auth';
import { keepCachedUser, readCachedUser } from './cached-user';
import { HttpHandler } from './http-handler';
import { PageOwner, onlyForOwner } from './page-owner';
import { STORED_TOKEN } from './session-token';
import { StateRouter } from './state-router';

const base = 'https://service.example/server/web/';
/**
 * Whole seconds, like `exp`. Rounding shifts the value by at most half a second, so `now - 1` has
 * already passed in every test.
 */
const now = Math.round(Date.now() / 1000);

/** A token like those of the service. Its payload contains characters that base64url and base64 encode differently. */
function token(exp: number): string {
  // Base64 encodes three bytes at a time. As the third byte, `~` and `>` give `+`, and `?` gives
  // `/`. With three of each in a row, one is in that place wherever the name starts.
  const payload = btoa(JSON.stringify({ exp, name: '~~~???>>>' }))
    .replaceAll('+', '-')
    .replaceAll('/', '_')
    .replaceAll('=', '');
  return `head.${payload}.signature`;
}

const user = {
  id: 1,
  authToken: [token(now + 60), 'more'],
  defaultCluster: { shortname: 'vontrel' },
} as SessionUser;
/**
 * Differs in token as well as id, so that the header of a request tells whose session it belongs
 * to.
 */
const bruno = { ...user, id: 2, authToken: [token(now + 90)] };

describe('the session', () => {
  let auth: Auth;
  let service: HttpTestingController;
  let go: MockInstance<StateRouter['go']>;
  let pageOwner: PageOwner;
  let startOver: MockInstance<PageOwner['startOver']>;

  beforeEach(() => {
    localStorage.clear();
    sessionStorage.clear();
    const settings = { ...readSettings(), VN_SERVER: 'https://service.example/', VN_API_URL: base };
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(withInterceptors([onlyForOwner])),
        provideHttpClientTesting(),
        provideRouter([]),
        { provide: ENVIRONMENT_GLOBALS, useValue: settings },
      ],
    });
    auth = TestBed.inject(Auth);
    service = TestBed.inject(HttpTestingController);
    go = vi.spyOn(TestBed.inject(StateRouter), 'go').mockResolvedValue(true);
    pageOwner = TestBed.inject(PageOwner);
    startOver = vi.spyOn(pageOwner, 'startOver').mockReturnValue();
  });

  // Answers the request before awaiting the login, which would otherwise never finish. A refusal
  // is also a normal reply, with an `error` in its body instead of a user.
  async function logIn(reply: object = user): Promise<void> {
    const done = auth.logIn({ username: 'a@b.example', password: 'demo', cluster: '' });
    service.expectOne({ url: `${base}login-mobile` }).flush(reply);
    await done;
  }

  // Returns the open request for the test to answer. The failure is swallowed, since an unhandled
  // rejection after a 401 would fail the run.
  const ask = (path: string) => {
    void TestBed.inject(HttpHandler)
      .get(path)
      .catch(() => undefined);
    return service.expectOne(base + path);
  };

  it.each([
    { exp: now + 60, holds: true },
    { exp: now - 1, holds: false },
  ])('is valid until its token expires, at $exp: $holds', async ({ exp, holds }) => {
    await logIn({ ...user, authToken: [token(exp)] });
    expect(auth.isLoggedIn()).toBe(holds);
  });

  it('keeps nothing of a refused login', async () => {
    await expect(logIn({ error: 'Wrong password' })).rejects.toEqual({ error: 'Wrong password' });
    expect(localStorage).toHaveLength(0);
    expect(auth.user()).toBeUndefined();
  });

  it('ends on a 401 response, but not on one to a request of an earlier session', async () => {
    await logIn();
    const first = ask('clusters');
    // Left open across the next login, so that its 401 arrives as a late answer to the old
    // session.
    const second = ask('people');
    first.flush(null, { status: 401, statusText: 'over' });
    expect(go).toHaveBeenCalledWith('vontrelLogout', {});

    await auth.logOut();
    const goodbye = service.expectOne(`${base}logout`);
    expect(goodbye.request.headers.get('Authentication')).toBe(user.authToken.join(','));
    await logIn({ ...user, authToken: [token(now + 90)] });
    // Forgets the call caused by `first`, so that the check below sees only what the late answers
    // cause.
    go.mockClear();
    second.flush(null, { status: 401, statusText: 'over' });
    goodbye.flush(null, { status: 401, statusText: 'over' });
    expect(go).not.toHaveBeenCalled();
    expect(auth.isLoggedIn()).toBe(true);
  });

  /** Stores a session as another window of the same browser would. */
  function signInElsewhere(person: SessionUser): void {
    keepCachedUser(person);
    localStorage.setItem(STORED_TOKEN, person.authToken.join(','));
  }

  it('discards a late login if the page was left or another user has signed in meanwhile', async () => {
    const login = (abortSignal?: AbortSignal) => {
      const done = auth.logIn({ username: 'a@b.example', password: 'demo' }, abortSignal);
      return { done, reply: service.expectOne(`${base}login-mobile`) };
    };
    // Aborted from the start, like a login whose page has been left: the promise gives false and
    // doesn't reject.
    const left = login(AbortSignal.abort());
    left.reply.flush(user);
    expect(await left.done).toBe(false);
    const late = login();
    signInElsewhere(bruno);
    late.reply.flush(user);
    await expect(late.done).rejects.toHaveProperty('error');
    expect(readCachedUser()?.id).toBe(bruno.id);
    // Each of the two logins has created a session at the service. Since the client uses neither, it has to end both.
    expect(
      service.match(`${base}logout`).map(({ request }) => request.headers.get('Authentication')),
    ).toEqual(Array(2).fill(user.authToken.join(',')));
  });

  it('sends no request of its user in the name of another one, who has signed in elsewhere', async () => {
    await logIn();
    signInElsewhere(bruno);
    void TestBed.inject(HttpHandler).post('message/messageUpdate', { text: 'From Anna' });
    service.expectNone(`${base}message/messageUpdate`);
    // The page's own user is in storage again, and `ask` finds its request: the block lasts only
    // as long as the other session is there.
    signInElsewhere(user);
    ask('clusters');
  });

  it('a login ends the session of another window and clears its data', async () => {
    signInElsewhere(bruno);
    localStorage.setItem('organizationInfo', '{"billing_email": "bruno@b.example"}');
    await logIn();
    expect(localStorage.getItem('organizationInfo')).toBeNull();
    const { request } = service.expectOne(`${base}logout`);
    expect(request.headers.get('Authentication')).toBe(bruno.authToken.join(','));
  });

  it('no longer counts as expired once the user has signed in, also in another application of this host', async () => {
    await logIn();
    ask('clusters').flush(null, { status: 401, statusText: 'over' });
    await auth.logOut();
    // Signing out doesn't clear the mark. `restore` does so below, when it finds a valid session
    // in storage.
    expect(auth.hasRunOut()).toBe(true);
    signInElsewhere(user);
    auth.restore();
    expect(auth.hasRunOut()).toBe(false);
  });

  it("makes the user's own brand the default one if another application of this host asks for it", () => {
    signInElsewhere({ ...user, defaultCluster: { shortname: 'kestrano' } });
    localStorage.setItem('defaultClusterFromPublic', 'yes');
    auth.restore();
    expect(localStorage.getItem('defaultCluster')).toBe('kestrano');
    expect(localStorage.getItem('defaultClusterFromPublic')).toBeNull();
  });

  it('waits for running requests and for the end of the session before a new page replaces this one', async () => {
    await logIn();
    void TestBed.inject(HttpHandler).post('message/messageUpdate', { text: 'From Anna' });
    // Not awaited here, since it can't finish before the two requests below are answered.
    const left = auth.logOut();
    // Otherwise, a reload meanwhile would sign out again, perhaps somebody else.
    expect(TestBed.inject(Location).path()).toBe('/public/login');
    (await vi.waitFor(() => service.expectOne(`${base}logout`))).flush(null);
    // Lets the waiting promise callbacks run first. Without this pause, the check could pass
    // simply because nothing had happened yet.
    await new Promise((later) => setTimeout(later));
    expect(startOver).not.toHaveBeenCalled();
    service.expectOne(`${base}message/messageUpdate`).flush({});
    await left;
    expect(startOver).toHaveBeenCalledOnce();
  });

  // Both the end of the session and the next user count. After expiring, the same user finds the
  // draft again, but user 2 doesn't. After signing out on purpose, it is gone even for the same
  // user.
  it.each([
    { end: 'a 401', next: user, isThere: true },
    { end: 'expiring', next: user, isThere: true },
    { end: 'expiring', next: bruno, isThere: false },
    { end: 'signing out', next: user, isThere: false },
    { end: 'signing out elsewhere', next: user, isThere: false },
    { end: 'a login elsewhere', next: bruno, isThere: false },
  ])('the page with its unsent texts stays: $isThere, after $end, for user $next.id', async (ending) => {
    const { end, next, isThere } = ending;
    await logIn();
    sessionStorage.setItem('newdraft', 'A surprise for Bruno');
    if (end === 'a 401') {
      ask('clusters').flush(null, { status: 401, statusText: 'over' });
    } else if (end === 'expiring') {
      // Replaces the stored token with one that ran out a second ago, instead of waiting 60
      // seconds.
      keepCachedUser({ ...user, authToken: [token(now - 1)] });
      auth.endLostSession();
    } else if (end === 'signing out elsewhere') {
      localStorage.clear();
      auth.endLostSession();
    }
    if (end === 'a login elsewhere') {
      signInElsewhere(next);
      auth.restore();
    } else {
      if (end === 'a 401' || end === 'signing out') {
        const left = auth.logOut();
        (await vi.waitFor(() => service.expectOne(`${base}logout`))).flush(null);
        await left;
        // After a 401, the page stays in place until the next login, whereas signing out starts a
        // new one at once.
        expect(startOver).toHaveBeenCalledTimes(isThere ? 0 : 1);
      }
      await logIn(next);
    }
    // Both have to agree: a page that stays keeps the draft, and a page that is over has lost it.
    expect([!pageOwner.isOver(), sessionStorage.getItem('newdraft') !== null]).toEqual([isThere, isThere]);
  });
});
