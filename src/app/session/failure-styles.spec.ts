/*
 * Runs `strict` on replies that succeed, are refused or bring nothing, and compares each outcome
 * with one expected value.
 */
import { of, throwError } from 'rxjs';

import { strict } from './failure-styles';

const refusal = { error: 'Not yours', error_code: 600 };
/**
 * An unreadable refusal is still an answer, so those cases expect this text without `unanswered`.
 */
const otherwise = { error: 'Something went wrong', unanswered: true };

it.each([
  { ending: 'a body', reply: of({ id: 5, error: '' }), expected: { id: 5, error: '' } },
  { ending: 'a refusal', reply: of(refusal), expected: ['fails', refusal] },
  {
    ending: 'a refusal that is a record',
    reply: of({ ...refusal, error: { code: 7 } }),
    expected: ['fails', { ...refusal, error: otherwise.error }],
  },
  {
    ending: 'a refusal that is a page',
    reply: of({ error: '<!DOCTYPE html><h1>502</h1>' }),
    expected: ['fails', { error: otherwise.error }],
  },
  { ending: 'an empty body', reply: of(null), expected: ['fails', otherwise] },
  { ending: 'a broken connection', reply: throwError(() => new Error()), expected: ['fails', otherwise] },
])('turns $ending into a result or a RequestFailure', async ({ reply, expected }) => {
  // A rejection becomes a tagged pair, so that a resolved body can't pass for an expected failure.
  // `Infinity` starts no timer.
  const outcome = await strict(reply, otherwise.error, Infinity).catch((failure: unknown) => [
    'fails',
    failure,
  ]);
  expect(outcome).toEqual(expected);
});
