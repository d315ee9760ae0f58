/*
 * Runs `NewAccount` against a fake `Auth` and compares the outcome, the number of logins and
 * `isCreated`. One instance serves all attempts of a case, so a lost response in the first attempt
 * still affects the second.
 */
import { TestBed } from '@angular/core/testing';

import { Auth } from '../../session/auth';
import { NewAccount } from './new-account';

const credentials = { username: 'marta@example.it', password: 'segreta' };
const lost = { error: 'No answer', unanswered: true };
const refused = { error: 'There is such an account' };
const closed = { error: 'Wrong password' };

/** `signUps` are the answers to the sign-up request, one for each attempt; `end` is the outcome of the last attempt. */
it.each([
  { signUps: [undefined], logsIn: true, end: true, logins: 1 },
  { signUps: [undefined], logsIn: false, end: closed, logins: 1 },
  { signUps: [refused], logsIn: true, end: refused, logins: 0 },
  { signUps: [lost], logsIn: true, end: true, logins: 1 },
  { signUps: [lost], logsIn: false, end: lost, logins: 1 },
  { signUps: [lost, refused], logsIn: false, end: refused, logins: 2 },
])('sign-up answers $signUps, login succeeds: $logsIn', async ({ signUps, logsIn, end, logins }) => {
  const logIn = vi.fn(async () => logsIn || Promise.reject(closed));
  TestBed.configureTestingModule({ providers: [{ provide: Auth, useValue: { logIn } }] });
  const account = TestBed.runInInjectionContext(() => new NewAccount());
  let outcome: unknown;
  // For `[lost, refused]`, the first attempt leaves open whether the account exists. The refusal
  // in the second is therefore followed by a login, which makes two; `[refused]` alone leads to
  // none.
  for (const failure of signUps) {
    const create = async () => failure && Promise.reject(failure);
    outcome = await account
      .begin(credentials, create, new AbortController().signal)
      .catch((failure) => failure);
  }
  expect([outcome, logIn.mock.calls.length]).toEqual([end, logins]);
  // A login after a lost response doesn't count as confirmation.
  expect(account.isCreated()).toBe(signUps[0] === undefined);
});
