/*
 * Checks against a fake backend that a prefetched response serves a single identical request, and
 * that an update is repeated only if the connection fails right away. Requests stay open until the
 * spec answers them, so the order of the calls decides whether a response arrives before or after
 * it is asked for.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';

import { HttpHandler } from './http-handler';
import { SessionEvents } from './session-events';

describe('a prefetched response', () => {
  let service: HttpTestingController;
  let httpHandler: HttpHandler;
  const ask = (page = 1) => httpHandler.post('place/update', { action: 'list', page });
  // `expectOne` fails unless exactly one matching request is open, so this also proves that the
  // prefetch and `ask` haven't both sent one.
  const answer = (reply: object) => service.expectOne(({ url }) => url.endsWith('place/update')).flush(reply);

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
    service = TestBed.inject(HttpTestingController);
    httpHandler = TestBed.inject(HttpHandler);
    httpHandler.prefetch(() => void ask());
  });

  it('serves one identical request, sent before or after the response arrives', async () => {
    const early = ask();
    answer(['an Oxel']);
    expect(await early).toEqual(['an Oxel']);
    // The early request has used up the prefetched response, so this one needs an answer of its
    // own.
    void ask();
    answer(['another']);

    httpHandler.prefetch(() => void ask());
    answer({ error: 'Not now' });
    // A refusal is handed on like a result: this `ask` comes after it and sends nothing, as
    // `verify` confirms.
    await expect(ask()).rejects.toEqual({ error: 'Not now' });
    service.verify();
  });

  it('serves no different request, and none after the session has expired', async () => {
    answer(['an Oxel']);
    void ask(2);
    answer(['the second page']);

    httpHandler.prefetch(() => void ask(3));
    service.expectOne(() => true).flush(null, { status: 401, statusText: 'over' });
    TestBed.inject(SessionEvents).broadcast('ended');
    const again = ask(3);
    answer(['the third page']);
    expect(await again).toEqual(['the third page']);
  });
});

// Specs share one local storage: the token of another spec would count as the current session.
beforeEach(() => localStorage.clear());
afterEach(() => localStorage.clear());

it('repeats an update if the connection breaks at once, but later leaves that to the user', async () => {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
  const service = TestBed.inject(HttpTestingController);
  const breakOff = () =>
    service.expectOne(({ method }) => method === 'POST').error(new ProgressEvent('broken'));
  const change = () => TestBed.inject(HttpHandler).postChange('blog/updateBlog', { title: 'Oak' });
  // A timer runs after the pending promise callbacks, so the repeated request has been sent by
  // then.
  const settled = () => new Promise((done) => setTimeout(done));

  const saved = change();
  breakOff();
  await settled();
  service.expectOne(({ method }) => method === 'POST').flush(['stored']);
  expect(await saved).toEqual(['stored']);

  const late = change();
  const now = Date.now();
  // Moves the clock 3 seconds past the sending without waiting, so that the break no longer counts
  // as immediate.
  const clock = vi.spyOn(Date, 'now').mockReturnValue(now + 3000);
  breakOff();
  await expect(late).rejects.toMatchObject({ unanswered: true });
  clock.mockRestore();
  service.verify();
});
