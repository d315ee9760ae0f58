import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';

import { CDownloadService } from '../../core/downloads/c-download-service';
import { ENVIRONMENT_GLOBALS, readSettings } from '../../startup/environment-globals';
import { ProtectedFiles } from './protected-files';

const named = { title: '', filename: 'foto.png' };
const address = 'https://service.example/server/web/file/id/7?env=a&Authentication=a%2Bb%26c%2Cd';
const download = vi.fn();
const open = vi.spyOn(window, 'open');
let opened: { document: Document; location: { href: string; replace: () => void }; close: () => void };

function start(IS_PHONE_BUILD = false): ProtectedFiles {
  const settings = { ...readSettings(), IS_PHONE_BUILD, VN_API_URL: 'https://service.example/server/web/' };
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      { provide: ENVIRONMENT_GLOBALS, useValue: settings },
      { provide: CDownloadService, useValue: { download } },
    ],
  });
  return TestBed.inject(ProtectedFiles);
}

beforeEach(() => {
  localStorage.setItem('authToken', 'a+b&c,d');
  download.mockReset().mockResolvedValue('foto.png');
  opened = {
    document: document.implementation.createHTMLDocument(),
    location: { href: 'about:blank', replace: vi.fn() },
    close: vi.fn(),
  };
  open.mockReset().mockReturnValue(opened as unknown as Window);
});

afterEach(() => localStorage.clear());

it.each([
  { type: 'application/pdf', isOpened: true },
  { type: 'image/png; charset=binary', isOpened: true },
  { type: 'text/plain;charset=utf-8', isOpened: true },
  { type: 'application/pdf', disposition: 'attachment; filename="a.pdf"', isOpened: false },
  { type: 'Text/HTML', isOpened: false },
  { type: 'image/svg+xml', isOpened: false },
  { type: 'image/png; a=b, text/html', isOpened: false },
  { type: '', isOpened: false },
])('opens a file of type "$type" $disposition: $isOpened', async ({ type, disposition = '', isOpened }) => {
  const done = start().onFileDownload('file/id/7?env=a', named);
  expect(open, 'at once').toHaveBeenCalledOnce();
  const headers = { 'Content-Type': type, 'Content-Disposition': disposition };
  TestBed.inject(HttpTestingController)
    .expectOne(address)
    .flush(new Blob(['a']), { headers });
  await done;

  expect(opened).toMatchObject({ opener: null });
  expect(vi.mocked(opened.location.replace).mock.calls).toEqual(isOpened ? [[address]] : []);
  expect(opened.close).toHaveBeenCalledTimes(isOpened ? 0 : 1);
  expect(download.mock.calls).toEqual(isOpened ? [] : [['file/id/7?env=a', named]]);
});

it("opens a file in the phone's own browser, without the page", async () => {
  const done = start(true).onFileDownload('file/id/7?env=a', named);
  const headers = { 'Content-Type': 'application/pdf' };
  TestBed.inject(HttpTestingController)
    .expectOne(address)
    .flush(new Blob(['a']), { headers });
  await done;
  expect(open).toHaveBeenCalledExactlyOnceWith(address, '_system', expect.stringContaining('noopener'));
});

it('closes the window if no page comes: the URL is missing, or the browser saves the file', async () => {
  const files = start();
  await expect(files.openRequested(Promise.reject(new Error('offline')))).rejects.toThrow('offline');
  expect(opened.close).toHaveBeenCalledOnce();

  vi.useFakeTimers();
  await files.openRequested(Promise.resolve('https://storage.example/scan'));
  vi.runAllTimers();
  expect(opened.close).toHaveBeenCalledTimes(2);
  vi.useRealTimers();
});
