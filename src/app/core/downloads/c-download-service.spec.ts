/*
 * Runs the download service against a simulated HTTP backend and checks what it saves, opens or
 * rejects. The first suite stubs `phoneShell`, so files go through its `write` and `open`; the
 * second has no such stub, so saving ends in a click on a link, which is spied on. Apart from the
 * phone report, each test starts a download, answers its request and only then awaits the promise,
 * which can't settle earlier. The translations return their key, so expected errors are text keys.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';

import { STORED_TOKEN } from '../../session/session-token';
import { ENVIRONMENT_GLOBALS, readSettings } from '../../startup/environment-globals';
import { Translations } from '../../startup/translations';
import { CDownloadService } from './c-download-service';

const named = { title: 'Il lago', filename: 'lago.json' };
/**
 * The type matters: apart from reports, the service looks for a refusal only in content whose type
 * includes "json".
 */
const json = (content: unknown) => new Blob([JSON.stringify(content)], { type: 'application/json' });

describe('downloads on a phone', () => {
  const files = { write: vi.fn(), open: vi.fn() };
  let service: CDownloadService;
  let network: HttpTestingController;

  beforeEach(() => {
    // The address that `write` resolves to is what the service must pass on to `open`.
    files.write.mockReset().mockResolvedValue('file:///lago');
    files.open.mockReset().mockResolvedValue(undefined);
    vi.stubGlobal('phoneShell', { files });
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        { provide: Translations, useValue: { get: (key: string) => key } },
      ],
    });
    service = TestBed.inject(CDownloadService);
    network = TestBed.inject(HttpTestingController);
  });

  afterEach(() => vi.unstubAllGlobals());

  // `expectOne` throws if two requests match, so it also proves that a repeated download sends no
  // second one. `url` excludes the query, so comparing its end is enough.
  const requestFor = (file: string) => network.expectOne(({ url }) => url.endsWith(file));
  const answer = (content: Blob) => requestFor('file/id/7').flush(content);

  it('saves and opens a file once, even if it is requested again during the download', async () => {
    // A valid file, although its field `error` makes it look like an error response.
    const content = json({ error: 'Timeout', at: '12:30' });
    const saved = [service.download('file/id/7', named), service.download('file/id/7', named)];
    answer(content);

    expect(await Promise.all(saved)).toEqual(['Il lago.json', undefined]);
    expect(files.write).toHaveBeenCalledExactlyOnceWith('vontrel', 'Il lago.json', content);
    expect(files.open).toHaveBeenCalledExactlyOnceWith('file:///lago', 'application/json');
    expect(service.isUnderWay('file/id/7')).toBe(false);
  });

  // The empty answer has no Content-Type header. With one, the service would accept it as an empty
  // file.
  it.each([
    { what: 'a refusal', content: json({ error: 'Gone' }), error: 'Gone' },
    { what: 'empty', content: new Blob([]), error: 'MISC.DOWNLOAD_FAILED' },
  ])('saves no file when the answer is $what', async ({ content, error }) => {
    const saved = service.download('file/id/7', named);
    answer(content);
    await expect(saved).rejects.toEqual({ error });
    expect(files.write).not.toHaveBeenCalled();
  });

  it('reports that a file could not be saved, or that no app can open it', async () => {
    files.write.mockRejectedValueOnce(new Error('Full'));
    const unsaved = service.download('file/id/7', named);
    answer(new Blob(['a']));
    await expect(unsaved).rejects.toEqual({ error: 'MISC.DOWNLOAD_FAILED' });

    // The same path can be downloaded again because a failure also ends its being under way. This
    // time `write` succeeds, so the failure comes from `open`.
    files.open.mockRejectedValueOnce(new Error('No app'));
    const unopened = service.download('file/id/7', named);
    answer(new Blob(['a']));
    await expect(unopened).rejects.toEqual({ error: 'MISC.NO_APP_FOR_FILE' });
  });
});

describe('a report of the training apps', () => {
  const click = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(() => undefined);
  const typed = (text: string, type: string) => new Blob([text], { type });

  beforeEach(() => {
    click.mockClear();
    // The stub is the real `URL` with two functions replaced, so `new URL` still works.
    vi.stubGlobal('URL', Object.assign(URL, { createObjectURL: () => 'blob:a', revokeObjectURL: vi.fn() }));
    localStorage.setItem(STORED_TOKEN, 'session');
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        { provide: Translations, useValue: { get: (key: string) => key } },
      ],
    });
  });

  afterEach(() => {
    localStorage.clear();
    vi.unstubAllGlobals();
  });

  it.each([
    { what: 'a table', content: typed('"Nome"', 'text/csv'), saved: 'kmxdata_report.csv' },
    { what: 'a refusal as text', content: typed('{"error":"Gone"}', 'text/csv'), error: 'Gone' },
    { what: 'a refusal without a type', content: typed('{"error":"Gone"}', ''), error: 'Gone' },
    { what: 'empty', content: typed('', 'text/csv'), error: 'MISC.DOWNLOAD_FAILED' },
  ])(
    'is requested without the session token, and the answer may be $what',
    async ({ content, saved, error }) => {
      // Turning a rejection into a value lets one comparison cover both outcomes.
      const answer = TestBed.inject(CDownloadService)
        .downloadReport('report/by-user/5?env=production', 'kmxdata_report.csv')
        .catch((failure) => failure);
      const [question] = TestBed.inject(HttpTestingController).match(() => true);
      const { KMX_API_URL } = TestBed.inject(ENVIRONMENT_GLOBALS);
      expect(question.request.urlWithParams).toBe(`${KMX_API_URL}report/by-user/5?env=production`);
      expect(question.request.headers.keys()).toEqual([]);
      // Even with this header an empty report fails, unlike other files.
      question.flush(content, { headers: { 'Content-Type': content.type } });
      expect(await answer).toEqual(saved ?? { error });
      expect(click).toHaveBeenCalledTimes(saved ? 1 : 0);
    },
  );

  it('opens in the system browser on a phone', async () => {
    const open = vi.spyOn(window, 'open').mockReturnValue(null);
    const settings = { ...readSettings(), IS_PHONE_BUILD: true };
    // The override must precede the first `inject`, after which the providers are fixed. The
    // service decides by this setting here, not by `phoneShell`.
    TestBed.overrideProvider(ENVIRONMENT_GLOBALS, { useValue: settings });
    await TestBed.inject(CDownloadService).downloadReport('report/by-user/5?env=production', 'a.csv');
    const address = new URL(`${settings.KMX_API_URL}report/by-user/5?env=production`, document.baseURI).href;
    expect(open).toHaveBeenCalledExactlyOnceWith(address, '_system', 'noopener,noreferrer');
    // The browser fetches the report itself, so the service must send no request.
    TestBed.inject(HttpTestingController).expectNone(() => true);
  });
});
