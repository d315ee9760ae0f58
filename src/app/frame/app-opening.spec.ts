/*
 * Drives `AppOpening` through real routes and a fake HTTP backend. Each test navigates, answers
 * the request for a box where one is expected, and then polls the open box, app and page, since
 * pages load asynchronously. The tests cover the data of extra apps, shared pages, failures, the
 * root and late responses.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';

import type { SessionUser } from '../../contract/session';
import { Appdatasynch } from '../core/appdatasynch';
import { BoxSyncService } from '../core/box-sync-service';
import { routes } from '../routes';
import { keepCachedUser } from '../session/cached-user';
import { AppOpening } from './app-opening';

/**
 * `exp` counts seconds, hence the division by 1000; the token stays valid for one more minute.
 */
const ends = btoa(JSON.stringify({ exp: Date.now() / 1000 + 60 }));

describe('AppOpening', () => {
  let service: HttpTestingController;
  let router: Router;

  beforeEach(async () => {
    localStorage.clear();
    keepCachedUser({ authToken: [`head.${ends}.signature`] } as SessionUser);
    TestBed.configureTestingModule({
      providers: [provideHttpClient(), provideHttpClientTesting(), provideRouter(routes)],
    });
    service = TestBed.inject(HttpTestingController);
    router = TestBed.inject(Router);
    // Has to exist before the first navigation, since its constructor subscribes to the routes
    // that are reached.
    TestBed.inject(AppOpening);
  });

  const open = async (address: string) => {
    await router.navigateByUrl(address);
    await settled();
  };

  // `expectOne` throws unless exactly one request matches, so this also proves that the box was
  // requested once.
  const answer = async (objid: number, box: object) => {
    service
      .expectOne(({ body }) => body?.action === 'get-this' && body.objid === String(objid))
      .flush({ id: objid, ...box });
    await settled();
  };

  // A timeout runs after the pending promise callbacks, which lets the code under test proceed.
  const settled = () => new Promise((done) => setTimeout(done));
  /** Returns the open box and app, which are set once the page has loaded. */
  const app = () => {
    // Falls back to an empty object, so that polling can go on while no app is set.
    const { app, appUID, extraToken } = TestBed.inject(Appdatasynch).value() ?? {};
    return [TestBed.inject(BoxSyncService).value()?.objid, app?.id, appUID, extraToken];
  };

  const shown = () => TestBed.inject(AppOpening).shown();

  it('sets the instance id and token that an app has in the open box, if any', async () => {
    const extra_apps = [
      { fid: '17', app_uid: 'jobs-here', token: 'secret-of-jobs' },
      { fid: '26', app_uid: 'costs-here', token: 'secret-of-costs' },
    ];
    await open('/context/5/morvik-jobs');
    await answer(5, { extra_apps });
    await expect.poll(app).toEqual([5, 17, 'jobs-here', 'secret-of-jobs']);
    await open('/context/5/report-costing');
    // No answer is needed: box 5 is still open, so the values come from the `extra_apps` it
    // already has.
    await expect.poll(app).toEqual([5, 26, 'costs-here', 'secret-of-costs']);
    await open('/context/5/media');
    // No entry of `extra_apps` has the id 4, so the values of the former app must disappear.
    await expect.poll(app).toEqual([5, 4, undefined, undefined]);

    await open('/context/5/morvik-jobs');
    await open('/context/6/morvik-jobs');
    await answer(6, {});
    // Box 6 came without `extra_apps`, so nothing of box 5 may remain although the app is the
    // same.
    await expect.poll(app).toEqual([6, 17, undefined, undefined]);
  });

  it('keeps the page when switching between apps that share it, and closes it when a box fails to open', async () => {
    const extra_apps = [
      { fid: '17', app_uid: 'jobs-here', token: 'secret-of-jobs' },
      { fid: '18', app_uid: 'hours-here', token: 'secret-of-hours' },
    ];
    await open('/context/5/morvik-jobs');
    await answer(5, { extra_apps });
    await expect.poll(shown).toBeDefined();
    const page = shown();
    await open('/context/5/morvik-users');
    // Needs no polling: both apps share one place key, so `follow` only swaps the app and loads no
    // page.
    expect(app()).toEqual([5, 18, 'hours-here', 'secret-of-hours']);
    // Compares identity, since each opening creates a new page object even for the same view.
    expect(shown()).toBe(page);

    await open('/context/6/morvik-jobs');
    await answer(6, { error: 'Closed' });
    await expect.poll(shown).toBeUndefined();
    await open('/context/6/morvik-users');
    // The place key is still that of the failed page, so `follow` neither tries again nor sets an
    // app.
    expect(app()).toEqual([undefined, undefined, undefined, undefined]);
  });

  it.each([
    { address: '/', id: 12 },
    { address: '/places', id: 10 },
    { address: '/places/new', id: 10 },
    { address: '/places/cluster/2', id: 10 },
    { address: '/login', id: 12 },
    { address: '/people/5', id: 12 },
  ])('opens app $id at the root for $address, without requesting a box', async ({ address, id }) => {
    await open(address);
    await expect.poll(() => app().slice(0, 2)).toEqual(['', id]);
    // At the root the id of the box is empty, and `open` then skips `getBox`.
    service.expectNone(({ url, body }) => url.endsWith('place/update') && body.action === 'get-this');
    await expect.poll(shown).toBeDefined();
  });

  it('ignores the late response for a URL that the user has left', async () => {
    await open('/context/5');
    await answer(5, {});
    await expect.poll(() => app()[0]).toBe(5);
    await open('/context/6');
    // Box 6 hasn't replaced box 5 yet, so returning to box 5 takes no second answer.
    await open('/context/5/list');
    // Arrives when the URL names box 5 again; `open` skips its steps once its signal is aborted.
    await answer(6, {});
    await expect.poll(() => app().slice(0, 2)).toEqual([5, 1]);
  });
});
