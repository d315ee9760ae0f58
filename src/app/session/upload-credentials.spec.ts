/*
 * Plays the token service and the identity pool for `UploadCredentials`, with `lend` answering
 * both requests of one renewal in turn.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';

import { UploadCredentials } from './upload-credentials';

it('requests credentials once for parallel uploads, and again when they expire', async () => {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
  const service = TestBed.inject(HttpTestingController);
  const uploads = TestBed.inject(UploadCredentials);
  const lend = async (key: string, seconds: number) => {
    service.expectOne((request) => request.url.endsWith('cognito/token')).flush({ id: 'me', token: 't' });
    // The pool is asked only after the token reply has resolved a promise, so this request can't
    // be expected at once.
    const pool = await vi.waitFor(() => service.expectOne({ method: 'POST' }));
    const Credentials = { AccessKeyId: key, Expiration: Date.now() / 1000 + seconds };
    pool.flush({ Credentials });
  };

  const both = [uploads.getCognitoCredentials(), uploads.getCognitoCredentials()];
  // 30 seconds are less than the `RESERVE` of 60, so these credentials serve both waiting calls,
  // but the next call requests new ones.
  await lend('first', 30);
  expect((await Promise.all(both)).map(({ accessKeyId }) => accessKeyId)).toEqual(['first', 'first']);

  const next = uploads.getCognitoCredentials();
  await lend('second', 3600);
  await next;
  expect((await uploads.getCognitoCredentials()).accessKeyId).toBe('second');
  service.verify();
});
