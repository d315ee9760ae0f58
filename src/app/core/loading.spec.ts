/*
 * Checks how overlapping, failed and cleared requests affect the state that a loader exposes.
 * Where the order of answers matters, the tests hold the resolvers and settle the promises by
 * hand, without timers. The loader injects services, so it is created in an injection context.
 */
import { TestBed } from '@angular/core/testing';

import { Loading } from './loading';

it('keeps the answer to the latest request, whatever order the answers arrive in', async () => {
  const loading = TestBed.runInInjectionContext(() => new Loading<string>());
  const answers: ((text: string) => void)[] = [];
  const ask = () => loading.ask(() => new Promise((resolve) => answers.push(resolve)));
  // `ask` calls the request before its first await, so both resolvers are stored by now. The
  // second call aborts the first, whose answer is then ignored.
  const asked = [ask(), ask()];
  answers[1]('new');
  await asked[1];
  answers[0]('old');
  await asked[0];
  expect(loading.answer()).toBe('new');
  expect(loading.underWay()).toBe(false);
});

it('keeps the last answer when the next request fails, and can repeat that request', async () => {
  const loading = TestBed.runInInjectionContext(() => new Loading<string>());
  await loading.ask(async () => 'first');
  const question = vi.fn().mockRejectedValueOnce({ error: 'No connection' }).mockResolvedValueOnce('second');
  await loading.ask(question);
  expect([loading.answer(), loading.failure()?.error]).toEqual(['first', 'No connection']);
  await loading.retry();
  expect([loading.answer(), loading.failure()]).toEqual(['second', undefined]);
});

it('drops the last answer and a running request when it is cleared', async () => {
  const loading = TestBed.runInInjectionContext(() => new Loading<string>());
  await loading.ask(async () => 'shown');
  let answer!: (text: string) => void;
  let wasLeft = false;
  const asked = loading.ask(async (abortSignal) => {
    const text = await new Promise<string>((resolve) => (answer = resolve));
    wasLeft = abortSignal.aborted;
    return text;
  });
  loading.clear();
  // Clearing has already aborted the signal, so this answer is dropped, and `wasLeft` records that
  // the request itself could notice.
  answer('late');
  await asked;
  expect([loading.answer(), loading.underWay(), wasLeft]).toEqual([undefined, false, true]);
});
