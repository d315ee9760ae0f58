/*
 * Checks when `sendFile` posts a file a second time after its response was lost, using fake
 * requests in place of `HttpHandler`.
 */
import { TestBed } from '@angular/core/testing';

import { HttpHandler } from '../../session/http-handler';
import { InvitationSrv } from './invitation-srv';

const lost = { error: 'No answer', unanswered: true };

it.each([
  { what: 'an empty list', before: async () => [] },
  { what: 'a refusal', before: async () => Promise.reject({ error: 'No results' }) },
])(
  'never sends a file again that has arrived without an answer, after $what of results',
  async ({ before }) => {
    // The first look at the results gets `before`, and the one after the lost response fails as
    // well, so the first attempt ends without certainty.
    const get = vi.fn().mockImplementationOnce(before).mockRejectedValueOnce(lost);
    const post = vi.fn().mockRejectedValue(lost);
    // Results are read with the plain `get`, while files are posted with the long timeout.
    const useValue = { get, withLongTimeout: { post } };
    TestBed.configureTestingModule({ providers: [{ provide: HttpHandler, useValue }] });
    const invitationSrv = TestBed.inject(InvitationSrv);
    await expect(invitationSrv.sendFile('a.csv', [])).rejects.toHaveProperty('unanswered');
    // The results now differ from the empty list noted before sending, which proves the arrival,
    // so the second call doesn't post.
    get.mockResolvedValue([{ email: 'anna@posta.example' }]);
    await invitationSrv.sendFile('a.csv', []);
    expect(post).toHaveBeenCalledOnce();
  },
);

it('leaves it to the user to send a file again if its results may only be late', async () => {
  // The results stay empty, so nothing shows whether the file arrived, and the second call posts
  // again.
  const get = vi.fn().mockResolvedValue([]);
  const post = vi.fn().mockRejectedValueOnce(lost).mockResolvedValue({});
  const useValue = { get, withLongTimeout: { post } };
  TestBed.configureTestingModule({ providers: [{ provide: HttpHandler, useValue }] });
  const invitationSrv = TestBed.inject(InvitationSrv);
  await expect(invitationSrv.sendFile('a.csv', [])).rejects.toMatchObject({ text: 'MISC.MAYBE_EARLIER' });
  await invitationSrv.sendFile('a.csv', []);
  expect(post).toHaveBeenCalledTimes(2);
});
