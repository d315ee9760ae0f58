import { of, throwError } from 'rxjs';

import { fallback, plain, soft, strict } from './failure-styles';

const refusal = { error: 'Not yours', error_code: 600 };
const broken = new Error('no connection');
const otherwise = { error: 'Something went wrong', unanswered: true };

// What each style makes of the same four endings; "fails" stands before what it rejects with.
describe.each([
  { style: strict, refused: ['fails', refusal], empty: ['fails', otherwise], lost: ['fails', otherwise] },
  { style: soft, refused: refusal, empty: otherwise, lost: otherwise },
  { style: fallback, refused: refusal, empty: null, lost: otherwise },
  { style: plain, refused: refusal, empty: null, lost: ['fails', broken] },
])('$style.name', ({ style, refused, empty, lost }) => {
  it.each([
    { ending: 'a body', reply: of({ id: 5, error: '' }), expected: { id: 5, error: '' } },
    { ending: 'a refusal', reply: of(refusal), expected: refused },
    { ending: 'an empty body', reply: of(null), expected: empty },
    { ending: 'a broken connection', reply: throwError(() => broken), expected: lost },
  ])('answers $ending', async ({ reply, expected }) => {
    const outcome = await style(reply, otherwise.error).catch((failure: unknown) => ['fails', failure]);
    expect(outcome).toEqual(expected);
  });
});
