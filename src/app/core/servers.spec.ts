import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';

import { HttpHandler } from '../session/http-handler';
import { Server } from '../session/server';
import { SessionEvents } from '../session/session-events';
import { STORED_TOKEN } from '../session/session-token';
import { readSettings } from '../startup/environment-globals';
import { Appdatasynch } from './appdatasynch';
import { apps } from './apps';
import { TrainingServer } from './training-server';

describe('requests to the service and to the training server', () => {
  const settings = readSettings();
  let network: HttpTestingController;
  const openApp = (appUID: string, extraToken: string) =>
    TestBed.inject(Appdatasynch).set({ app: apps[0], appUID, extraToken });

  beforeEach(() => {
    localStorage.setItem(STORED_TOKEN, 'session');
    TestBed.configureTestingModule({
      providers: [provideHttpClient(), provideHttpClientTesting()],
    });
    network = TestBed.inject(HttpTestingController);
    openApp('shop-5', 'of the shop');
  });

  afterEach(() => localStorage.clear());

  it.each([
    { server: HttpHandler, path: 'server/web/', headers: { Authentication: 'session' }, ends: true },
    {
      server: TrainingServer,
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

      const answer = TestBed.inject<Server>(server).get('list', { open_search: 'R&D', page: 1 });
      const question = network.expectOne(`${settings.VN_SERVER}${path}list?open_search=R%26D&page=1`);
      const sent = question.request.headers;
      expect(Object.fromEntries(sent.keys().map((name) => [name, sent.get(name)]))).toEqual(headers);
      question.flush(null, { status: 401, statusText: 'over' });
      await Promise.allSettled([answer]);
      expect(hasEnded).toBe(ends);
    },
  );

  it('a change is repeated with the headers of the app that made it, even if another one is open', async () => {
    const saved = TestBed.inject(TrainingServer).put('employees', {});
    const before = network.expectOne({ method: 'PUT' });
    openApp('records-6', 'of the records');
    before.error(new ProgressEvent('broken'));
    const again = await vi.waitFor(() => network.expectOne({ method: 'PUT' }));
    expect(again.request.headers.get('app_uid')).toBe('shop-5');
    again.flush({});
    await saved;
  });
});
