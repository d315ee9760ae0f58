import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';

import { HttpHandler } from './http-handler';
import { SessionScope } from './session-scope';

describe('what was asked ahead', () => {
  let service: HttpTestingController;
  let httpHandler: HttpHandler;
  const ask = (page = 1) => httpHandler.post('place/update', { action: 'list', page });
  const answer = (reply: object) => service.expectOne(({ url }) => url.endsWith('place/update')).flush(reply);

  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
    service = TestBed.inject(HttpTestingController);
    httpHandler = TestBed.inject(HttpHandler);
    httpHandler.ahead(() => void ask());
  });

  it('answers the same question once, whether it comes before the answer or after it', async () => {
    const early = ask();
    answer(['an Oxel']);
    expect(await early).toEqual(['an Oxel']);
    void ask();
    answer(['another']);

    httpHandler.ahead(() => void ask());
    answer({ error: 'Not now' });
    await expect(ask()).rejects.toEqual({ error: 'Not now' });
    service.verify();
  });

  it('answers no other question, and none of the next session', () => {
    answer(['an Oxel']);
    void ask(2);
    answer(['the second page']);
    TestBed.inject(SessionScope).end();
    void ask();
    answer(['an Oxel of somebody else']);
  });
});
