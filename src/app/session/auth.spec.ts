import { HttpClient, provideHttpClient, withInterceptors } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import type { MockInstance } from 'vitest';

import type { SessionUser } from '../../contract/session';
import { ENVIRONMENT_GLOBALS, readSettings } from '../startup/environment-globals';
import { Auth } from './auth';
import { SessionEvents } from './session-events';
import { sessionInterceptor } from './session-interceptor';
import { StateRouter } from './state-router';

const base = 'https://service.example/server/web/';
const now = Math.round(Date.now() / 1000);

/** A token as the service signs it; its payload holds characters that plain base64 writes otherwise. */
function token(exp: number): string {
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

describe('the session', () => {
  let auth: Auth;
  let service: HttpTestingController;
  let go: MockInstance<StateRouter['go']>;

  beforeEach(() => {
    localStorage.clear();
    const settings = { ...readSettings(), VN_SERVER: 'https://service.example/', VN_API_URL: base };
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(withInterceptors([sessionInterceptor])),
        provideHttpClientTesting(),
        provideRouter([]),
        { provide: ENVIRONMENT_GLOBALS, useValue: settings },
      ],
    });
    auth = TestBed.inject(Auth);
    service = TestBed.inject(HttpTestingController);
    go = vi.spyOn(TestBed.inject(StateRouter), 'go').mockResolvedValue(true);
  });

  async function logIn(reply: object = user): Promise<void> {
    const done = auth.logIn({ username: 'a@b.example', password: 'demo', cluster: '' });
    service.expectOne({ url: `${base}login-mobile` }).flush(reply);
    await done;
  }

  const ask = (url: string) => {
    TestBed.inject(HttpClient)
      .get(url)
      .subscribe({ error: () => undefined });
    return service.expectOne(url);
  };

  it.each([
    { exp: now + 60, holds: true },
    { exp: now - 1, holds: false },
  ])('with a token that ends at $exp holds: $holds', async ({ exp, holds }) => {
    await logIn({ ...user, authToken: [token(exp)] });
    expect(auth.isLoggedIn()).toBe(holds);
  });

  it('keeps nothing of a refused login', async () => {
    await expect(logIn({ error: 'Wrong password' })).rejects.toEqual({ error: 'Wrong password' });
    expect(localStorage).toHaveLength(0);
    expect(auth.user()).toBeUndefined();
  });

  it.each([
    { url: `${base}clusters`, header: user.authToken.join(',') },
    { url: 'https://service.example.evil.example/clusters', header: null },
    { url: 'https://videos.example/lookup', header: null },
    { url: '/local/file', header: null },
  ])('is told to the service alone: $url', async ({ url, header }) => {
    await logIn();
    expect(ask(url).request.headers.get('Authentication')).toBe(header);
  });

  it.each([
    { status: 401, event: 'auth-logoutRequired' },
    { status: 403, event: 'auth-loginRequired' },
    { status: 500, event: undefined },
  ] as const)('announces a $status before the one who asked sees it', async ({ status, event }) => {
    const told: string[] = [];
    for (const key of ['auth-logoutRequired', 'auth-loginRequired'] as const) {
      TestBed.inject(SessionEvents)
        .on(key)
        .subscribe(() => told.push(key));
    }
    TestBed.inject(HttpClient)
      .get(`${base}clusters`)
      .subscribe({ error: () => told.push('failure') });
    service.expectOne(`${base}clusters`).flush(null, { status, statusText: 'no' });
    expect(told).toEqual([...(event ? [event] : []), 'failure']);
  });

  it('ends with a 401, but not with one that belongs to another session or to nobody', async () => {
    await logIn();
    const first = ask(`${base}clusters`);
    const second = ask(`${base}people`);
    first.flush(null, { status: 401, statusText: 'over' });
    expect(go).toHaveBeenCalledWith('vontrelLogout', {});

    await auth.logOut();
    const goodbye = service.expectOne(`${base}logout`);
    expect(goodbye.request.headers.get('Authentication')).toBe(user.authToken.join(','));
    await logIn({ ...user, authToken: [token(now + 90)] });
    go.mockClear();
    second.flush(null, { status: 401, statusText: 'over' });
    goodbye.flush(null, { status: 401, statusText: 'over' });
    ask('https://videos.example/lookup').flush(null, { status: 401, statusText: 'over' });
    expect(go).not.toHaveBeenCalled();
    expect(auth.isLoggedIn()).toBe(true);
  });
});
