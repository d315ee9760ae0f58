/*
 * Tests when an uploaded file is displayed in a new window and when it is saved instead.
 * `window.open`, `window.fetch` and the download service are replaced, and `start` creates the
 * service for the web or for the phone. Before each test the token, the download stub and the fake
 * window are renewed; afterwards the tests inspect what was done to them.
 */
import { TestBed } from '@angular/core/testing';

import { CDownloadService } from '../../core/downloads/c-download-service';
import { REQUEST_TIMEOUT_MS } from '../../session/request-timeout';
import { ENVIRONMENT_GLOBALS, readSettings } from '../../startup/environment-globals';
import { ProtectedFiles } from './protected-files';

const named = { title: '', filename: 'foto.png' };
/**
 * The token `a+b&c,d` as it must look in a URL: a bare "&" would end the parameter, and a bare "+"
 * would be read as a space.
 */
const address = 'https://service.example/server/web/file/id/7?env=a&Authentication=a%2Bb%26c%2Cd';
const download = vi.fn();
const open = vi.spyOn(window, 'open');
const fetch = vi.spyOn(window, 'fetch');
let opened: { document: Document; location: { href: string; replace: () => void }; close: () => void };

function start(IS_PHONE_BUILD = false): ProtectedFiles {
  const settings = { ...readSettings(), IS_PHONE_BUILD, VN_API_URL: 'https://service.example/server/web/' };
  TestBed.configureTestingModule({
    providers: [
      { provide: ENVIRONMENT_GLOBALS, useValue: settings },
      { provide: CDownloadService, useValue: { download } },
      { provide: REQUEST_TIMEOUT_MS, useValue: 10_000 },
    ],
  });
  return TestBed.inject(ProtectedFiles);
}

beforeEach(() => {
  localStorage.setItem('authToken', 'a+b&c,d');
  download.mockReset().mockResolvedValue('foto.png');
  // A real but detached document, because the service writes a head, a title and a text into it.
  opened = {
    document: document.implementation.createHTMLDocument(),
    location: { href: 'about:blank', replace: vi.fn() },
    close: vi.fn(),
  };
  open.mockReset().mockReturnValue(opened as unknown as Window);
});

afterEach(() => localStorage.clear());

const ofType = (type: string, disposition = '') =>
  new Response('a', { headers: { 'Content-Type': type, 'Content-Disposition': disposition } });
/** A response that the browser hides from the client. */
const hidden = (type: ResponseType) => Object.defineProperty(Response.error(), 'type', { value: type });

// Rows without `isOpened` expect the file to be saved. Two responses stand for two requests: the
// first stops at the redirect, the second follows it in `no-cors` mode. The file of two types is
// refused because the pattern allows no comma after the ";".
it.each([
  { file: 'a PDF', responses: [ofType('application/pdf')], isOpened: true },
  { file: 'a picture', responses: [ofType('image/png; charset=binary')], isOpened: true },
  { file: 'a text', responses: [ofType('text/plain;charset=utf-8')], isOpened: true },
  { file: 'an attachment', responses: [ofType('application/pdf', 'attachment; filename="a.pdf"')] },
  { file: 'a page', responses: [ofType('Text/HTML')] },
  { file: 'a drawing', responses: [ofType('image/svg+xml')] },
  { file: 'a file of two types', responses: [ofType('image/png; a=b, text/html')] },
  { file: 'a file of no type', responses: [ofType('')] },
  { file: 'a file of another host', responses: [hidden('opaqueredirect'), hidden('opaque')], isOpened: true },
  { file: 'a page elsewhere on this host', responses: [hidden('opaqueredirect'), ofType('text/html')] },
])('opens $file: $isOpened', async ({ responses, isOpened = false }) => {
  responses.forEach((response) => fetch.mockResolvedValueOnce(response));
  // Not awaited yet: the window has to open during the click itself, before any response arrives.
  const done = start().onFileDownload('file/id/7?env=a', named);
  expect(open, 'at once').toHaveBeenCalledOnce();
  await done;

  expect(opened).toMatchObject({ opener: null });
  expect(vi.mocked(opened.location.replace).mock.calls).toEqual(isOpened ? [[address]] : []);
  expect(opened.close).toHaveBeenCalledTimes(isOpened ? 0 : 1);
  // Saving gets the relative path, not the address that contains the token.
  expect(download.mock.calls).toEqual(isOpened ? [] : [['file/id/7?env=a', named]]);
});

it("opens a file in the phone's own browser, without the page", async () => {
  fetch.mockResolvedValueOnce(ofType('application/pdf'));
  await start(true).onFileDownload('file/id/7?env=a', named);
  // Exactly one call also proves that no empty window was opened first.
  expect(open).toHaveBeenCalledExactlyOnceWith(address, '_system', expect.stringContaining('noopener'));
});

it('closes the window if no page comes: the URL is missing, or the browser saves the file', async () => {
  const files = start();
  await expect(files.openRequested(Promise.reject(new Error('offline')))).rejects.toThrow('offline');
  expect(opened.close).toHaveBeenCalledOnce();

  // The fake clock has to be in place before `openRequested` sets its timer of 30 seconds. As
  // `replace` is a stub, the address stays `about:blank`, so the window counts as empty and is
  // closed.
  vi.useFakeTimers();
  await files.openRequested(Promise.resolve('https://storage.example/scan'));
  vi.runAllTimers();
  // Two in total: one from the failed request above, one from the timer.
  expect(opened.close).toHaveBeenCalledTimes(2);
  vi.useRealTimers();
});
