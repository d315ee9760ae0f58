/*
 * Checks the URL, body and headers of requests to the Morvik server once they are signed. `begin`
 * configures the test bed and opens a box, so each test calls it first. The request is started
 * without waiting for its reply, and is then taken from the testing controller, which stands in
 * for the network.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';

import { ENVIRONMENT_GLOBALS, readSettings } from '../startup/environment-globals';
import { BoxSyncService } from './box-sync-service';
import { MorvikServer } from './morvik-server';
import type { OpenBox } from './open-box';
import { sign } from './sign';

const url = 'http://localhost:4010/';
const key = 'demo-key';

describe('the server of the Morvik apps', () => {
  let network: HttpTestingController;

  const begin = (skip = '') => {
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        {
          provide: ENVIRONMENT_GLOBALS,
          useValue: { ...readSettings(), MORVIK: { url, key, skip, env: 'test' } },
        },
      ],
    });
    network = TestBed.inject(HttpTestingController);
    openBox('of the jobs');
    return TestBed.inject(MorvikServer);
  };
  // The entry of another app comes first, so a server that took the first token instead of that of
  // the jobs would fail.
  const openBox = (token: string) => {
    const extra_apps = [
      { fid: '18', app_uid: 'users', token: 'of the users' },
      { fid: '17', app_uid: 'jobs', token },
    ];
    TestBed.inject(BoxSyncService).set({ extra_apps } as OpenBox);
  };
  // Signing is asynchronous, so the request appears only after a while. `expectOne` throws until
  // then, and `waitFor` tries again.
  const asked = () => vi.waitFor(() => network.expectOne(() => true).request);

  it.each([
    {
      about: 'no body',
      skip: 'yes',
      ask: (server: MorvikServer) => server.get('list/users?env=test'),
      address:
        'list/users?env=test&token=611c356b14169438b4b302d510642fc9d24813674b543b2f59defb5b6dd59ca5&skip=yes',
    },
    {
      about: 'an empty record',
      skip: 'no',
      // Has the same token as the DELETE case below: both sign `{}` after the same URL, and the
      // method isn't part of the signed text.
      ask: (server: MorvikServer) => server.postChange('job/7?env=test', {}),
      address: 'job/7?env=test&token=0ed8fb4d567951829dcadf3e084570b4a53732fc37e1ba4d165acb0a7b58aa45',
      sent: '{}',
    },
    {
      about: 'an empty record that is not sent',
      skip: '',
      ask: (server: MorvikServer) => server.deleteItem('job/7?env=test'),
      address: 'job/7?env=test&token=0ed8fb4d567951829dcadf3e084570b4a53732fc37e1ba4d165acb0a7b58aa45',
    },
  ])('signs the URL together with $about', async ({ skip, ask, address, sent }) => {
    void ask(begin(skip));
    const { urlWithParams, headers, body } = await asked();
    expect(urlWithParams).toBe(url + address);
    expect(headers.get('Authorization')).toBe('Bearer of the jobs');
    expect(headers.has('Authentication')).toBe(false);
    expect(body ?? undefined).toBe(sent);
  });

  it('sends exactly the text that was signed, with the token of the box for which it was held', async () => {
    const server = begin().copy();
    openBox('of another box');
    void server.post('alpha-job?env=test', { order_key: 'È 7', user_id: undefined, checked: 0 });
    const { urlWithParams, headers, body } = await asked();
    expect(body).toBe('{"order_key":"È 7","checked":0}');
    // Signs the body that was really sent, so the tokens match only if no character changed
    // between signing and sending.
    expect(urlWithParams).toContain(`&token=${await sign(`${url}alpha-job?env=test${body}`, key)}`);
    expect(headers.get('Authorization')).toBe('Bearer of the jobs');
  });

  it('repeats a change with the token of the box in which it was made', async () => {
    const saved = begin().postChange('job/7?env=test', {});
    const before = await vi.waitFor(() => network.expectOne(() => true));
    openBox('of another box');
    // The connection breaks after the other box was opened, so a token read anew for the
    // repetition would be the wrong one.
    before.error(new ProgressEvent('broken'));
    const again = await vi.waitFor(() => network.expectOne(() => true));
    expect(again.request.headers.get('Authorization')).toBe('Bearer of the jobs');
    // Without this reply, `saved` would stay pending until the test times out.
    again.flush({});
    await saved;
  });
});
