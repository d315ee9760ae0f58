/*
 * Opens each address twice in the real route table, first as a visitor and then with a cached
 * session, and checks where the router ends up. Visitors are checked by URL, where a redirect to
 * the login shows, and signed-in users by the name of the current state. The HTTP client is the
 * testing one, so no request reaches a server.
 */
import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';

import type { SessionUser } from '../contract/session';
import { routes } from './routes';
import { keepCachedUser } from './session/cached-user';
import { StateRouter } from './session/state-router';

/**
 * Payload of a token that expires in 60 seconds. `exp` counts seconds, hence the division by 1000.
 */
const ends = btoa(JSON.stringify({ exp: Date.now() / 1000 + 60 }));
const login = '/public/login';

// Load this code in advance. On a busy machine that takes longer than the time limit of a test.
beforeAll(() => import('./frame/vn-layout'), 60_000);

// Where a URL leads a signed-in user, and where it leads a visitor.
it.each([
  { address: '/', user: 'vontrelApp', visitor: login },
  { address: '/login', user: 'vontrelApp.appdetails', visitor: login },
  { address: '/places/new', user: 'vontrelApp.appdetails.action', visitor: login },
  { address: '/places/cluster/2', user: 'vontrelApp.myplacesOnlyInCluster', visitor: login },
  { address: '/context/152', user: 'vontrelApp.context', visitor: login },
  { address: '/context/152/media', user: 'vontrelApp.context.app', visitor: login },
  { address: '/context/152/media/sub?eid=1', user: 'vontrelApp.context.subapp', visitor: login },
  { address: '/context/152/media/7/edit', user: 'vontrelApp.context.action', visitor: login },
  { address: '/service-provider/new', user: 'createServiceProvider', visitor: login },
  { address: '/service-provider/3/edit', user: 'editServiceProvider', visitor: login },
  { address: '/profile/anna', user: 'vontrelUserProfile', visitor: login },
  { address: '/register', user: 'register', visitor: '/register' },
  { address: '/verify-email/a/b', user: 'vontrelVerifyEmail', visitor: '/verify-email/a/b' },
  { address: '/public/login', user: 'vontrelApp', visitor: login },
  { address: '/public/reset-password', user: 'vontrelApp', visitor: '/public/reset-password' },
  { address: '/public/contact', user: 'vontrelHome', visitor: '/public/contact' },
  { address: '/public/company', user: 'vontrelApp', visitor: login },
  {
    address: '/public/update-password/x',
    user: 'vontrelUpdatePassword',
    visitor: '/public/update-password/x',
  },
  { address: '/public/signup/a/b', user: 'vontrelApp', visitor: '/public/signup/a/b' },
  { address: '/1/2/3/4/5/6', user: 'vontrelApp', visitor: login },
  { address: '/context/9?cluster=pallido', user: 'vontrelApp.context', visitor: `${login}?cluster=pallido` },
])('$address', async ({ address, user, visitor }) => {
  // Removes the session that the previous row has stored. Otherwise, the first navigation would be
  // that of a signed-in user.
  localStorage.clear();
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting(), provideRouter(routes)],
  });
  const router = TestBed.inject(Router);
  await router.navigateByUrl(address);
  // For the address with `?cluster=pallido`, the guard redirects to the login and carries the
  // parameter over, so the brand survives.
  expect(router.url).toBe(visitor);

  // Signs in through the cache alone. The guard restores the user from there on the next
  // navigation.
  keepCachedUser({ authToken: [`head.${ends}.signature`] } as SessionUser);
  // A detour to another URL. Where the visitor was let through, as at `/register`, the router is
  // already at the address and would ignore a second navigation to it.
  await router.navigateByUrl('/profile/somebody');
  await router.navigateByUrl(address);
  expect(TestBed.inject(StateRouter).current).toBe(user);
});
