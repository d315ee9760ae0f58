/*
 * Runs picture uploads against Angular's mocked HTTP backend and checks progress, result, refusal
 * and cancellation. The tests share one abort controller and one progress mock, so the test that
 * aborts has to stay last: an aborted signal can't be reset.
 */
import { HttpEventType, provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';

import { PictureSrv } from './picture-srv';

const left = new AbortController();
const tell = vi.fn();

const store = () =>
  TestBed.inject(PictureSrv).store('userOxel', new File(['red'], 'red.png'), left.signal, tell);

function send() {
  TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
  // `store()` has to come first, since `expectOne` looks for a request that is already pending.
  return {
    stored: store(),
    request: TestBed.inject(HttpTestingController).expectOne(({ url }) => /upload$/.test(url)),
  };
}

it('reports the upload progress and returns the URLs of the picture', async () => {
  const { stored, request } = send();
  request.event({ type: HttpEventType.UploadProgress, loaded: 1, total: 3 });
  request.flush({ link: 'red.png', icon: 'small.png' });
  expect(await stored).toEqual({ link: 'red.png', icon: 'small.png' });
  // 1 of 3 bytes is 33.3 percent, rounded down to 33. The final response adds no call.
  expect(tell.mock.calls).toEqual([[33]]);
});

it('rejects with the error of the service', async () => {
  const { stored, request } = send();
  request.flush({ error: 'Archivio chiuso' });
  await expect(stored).rejects.toEqual({ error: 'Archivio chiuso' });
});

it('cancels the request when the upload is aborted', async () => {
  const { stored, request } = send();
  left.abort();
  await expect(stored).rejects.toHaveProperty('error');
  expect(request.cancelled).toBe(true);
  // The user may cancel while the picture is still being prepared.
  await expect(store()).rejects.toHaveProperty('error');
  // The signal was aborted before this second upload began, so no request may go out.
  TestBed.inject(HttpTestingController).expectNone(({ url }) => /upload$/.test(url));
});
