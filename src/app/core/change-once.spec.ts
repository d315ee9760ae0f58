/*
 * Checks that a change whose response got lost is sent only once, whatever `look` finds out
 * afterwards, and even if the user tries again.
 */
import { OwnFailure } from '../session/failure-styles';
import { ChangeOnce } from './change-once';

const lost = { error: 'Lost', unanswered: true };
const refused = { error: 'Not now' };
const maybe = new OwnFailure('MISC.MOVE_IN_DOUBT', undefined, true);

// `found` lists the results of `look` in order: before the request and after it.
it.each([
  { name: 'a lost response of a change that was made', found: ['old', 'new'], result: undefined },
  { name: 'a lost request', found: ['old', 'old'], result: lost },
  { name: 'nobody knows', found: ['old', lost], result: maybe },
  { name: 'the user may not look', found: [refused, refused], result: maybe },
])('$name: sends only once', async ({ found, result }) => {
  const look = vi.fn<() => Promise<string>>();
  for (const one of found) {
    if (typeof one === 'string') {
      look.mockResolvedValueOnce(one);
    } else {
      look.mockRejectedValueOnce(one);
    }
  }
  const send = vi.fn().mockRejectedValue(lost);
  const change = new ChangeOnce({
    look,
    hasArrived: (now, before) => now !== before,
    inDoubt: 'MISC.MOVE_IN_DOUBT',
  });
  // `catch` turns a rejection into a value, so one comparison covers both outcomes.
  expect(await change.run(send).catch((failure: unknown) => failure)).toEqual(result);
  expect(send).toHaveBeenCalledOnce();

  // Only here is a doubt left with a known earlier state, which the next attempt can compare.
  if (result && found[0] === 'old') {
    // The user tries again, first without a connection.
    look.mockRejectedValueOnce(lost);
    await expect(change.run(send)).rejects.toEqual(maybe);
    // The change has been made after all, so it isn't sent a second time.
    look.mockResolvedValueOnce('new');
    expect(await change.run(send)).toBeUndefined();
    // Still the single call from the first attempt.
    expect(send).toHaveBeenCalledOnce();
  }
});
