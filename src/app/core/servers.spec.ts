/*
 * Sends the same GET request through `HttpHandler` and `TrainingServer` to a fake network. Each
 * case compares the URL and the headers, then answers with 401 and checks whether a logout is
 * demanded.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';

import { HttpHandler } from '../session/http-handler';
import { SessionEvents } from '../session/session-events';
import { STORED_TOKEN } from '../session/session-token';
import { readSettings } from '../startup/environment-globals';
import { TrainingServer } from './training-server';

describe('requests to the service and to the training server', () => {
  const settings = readSettings();
  let network: HttpTestingController;
  const shop = { context_id: 5, app_uid: 'shop-5', token: 'of the shop' };

  beforeEach(() => {
    // Stored in both cases, so the training case also proves that the session token isn't sent
    // there.
    localStorage.setItem(STORED_TOKEN, 'session');
    TestBed.configureTestingModule({
      providers: [provideHttpClient(), provideHttpClientTesting()],
    });
    network = TestBed.inject(HttpTestingController);
  });

  afterEach(() => localStorage.clear());

  it.each([
    {
      // A function, because the table is built before `beforeEach` configures the injector.
      server: () => TestBed.inject(HttpHandler),
      path: 'server/web/',
      headers: { Authentication: 'session' },
      ends: true,
    },
    {
      server: () => TestBed.inject(TrainingServer).as(shop),
      path: 'training/',
      headers: { Authorization: 'Bearer of the shop', app_uid: 'shop-5' },
      ends: false,
    },
  ])(
    '$path gets only its own headers, and a 401 from there ends the session: $ends',
    async ({ server, path, headers, ends }) => {
      let hasEnded = false;
      TestBed.inject(SessionEvents)
        .on('auth-logoutRequired')
        .subscribe(() => (hasEnded = true));

      // Not awaited yet: the promise can't settle before `flush` answers the request below.
      const answer = server().get('list', { open_search: 'R&D', page: 1 });
      const question = network.expectOne(`${settings.VN_SERVER}${path}list?open_search=R%26D&page=1`);
      const sent = question.request.headers;
      // Compares the complete set, so one header too many fails as well.
      expect(Object.fromEntries(sent.keys().map((name) => [name, sent.get(name)]))).toEqual(headers);
      question.flush(null, { status: 401, statusText: 'over' });
      // Waits until the answer is settled, whether or not it rejects, before the flag is read.
      await Promise.allSettled([answer]);
      expect(hasEnded).toBe(ends);
    },
  );
});
