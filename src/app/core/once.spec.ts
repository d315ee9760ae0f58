/*
 * Checks that `CreateOnce` neither creates an item twice after a lost answer nor mistakes another
 * item for the lost one. Each test gets its own store of rows from `service`, and combines senders
 * that store a row, lose the answer or do both. A first `run` usually fails and leaves a request
 * in doubt; rows added after it play the late arrival or a colleague's item. The next `run` then
 * shows whether the item is found or sent again.
 */
import { OwnFailure } from '../session/failure-styles';
import { CreateOnce } from './once';

const lost = { error: 'No answer', unanswered: true } as const;
const refused = { error: 'Not now' };

interface Tree {
  name: string;
  height?: string;
}

/** A service that stores trees and whose answers may get lost. The first one exists before each test. */
function service() {
  const rows = [{ id: 7, name: 'Noce', height: '2 m' }];
  // Returns the live array and ignores `since`, so the filtering by id is left to `CreateOnce`.
  // Its constructor already makes the first call.
  const list = vi.fn(async () => rows);
  const once = new CreateOnce<Tree, (typeof rows)[0]>(list);
  // Ids grow with the number of rows: with one row present, the next gets 1 + 7 = 8, which is
  // above the existing 7.
  const store = async (name = 'Noce', height = '2 m') =>
    void rows.push({ id: rows.length + 7, name, height });
  const storeUnheard = async () => {
    await store();
    throw lost;
  };
  const lose = async () => Promise.reject(lost);
  return { rows, list, once, store, storeUnheard, lose };
}

/**
 * Equals row 7 in everything but the id, so only the id can tell a new item from the old one.
 */
const noce: Tree = { name: 'Noce', height: '2 m' };

it('finds the new item after a lost answer, and not a similar one from before', async () => {
  const { rows, once, storeUnheard } = service();
  expect(await once.run(noce, storeUnheard)).toEqual({ record: rows[1], values: noce });
});

it('finds an item that was created late, and does not send it again', async () => {
  const { store, once, lose } = service();
  await expect(once.run(noce, lose)).rejects.toBe(lost);
  await store();
  const send = vi.fn();
  await once.run(noce, send);
  expect(send).not.toHaveBeenCalled();
});

it.each([
  { name: 'another height', written: noce, theirs: ['Noce', '3 m'] as const },
  {
    name: 'a height, unlike the own one',
    written: { name: 'Noce', height: '' },
    theirs: ['Noce', '3 m'] as const,
  },
])("does not take a colleague's tree for the lost one if it has $name", async ({ written, theirs }) => {
  const { rows, store, once, lose } = service();
  await expect(once.run(written, lose)).rejects.toBe(lost);
  await store(...theirs);
  // The look-up finds no match for the lost tree, so this one is sent and becomes the third row.
  const corrected = { name: 'Noce nord', height: '2 m' };
  const { values } = await once.run(corrected, () => store('Noce nord'));
  expect([values, rows.length]).toEqual([corrected, 3]);
});

it('finds the item of a lost answer after the next login, if the session ended before the look-up', async () => {
  const { list, store, once, lose } = service();
  await expect(once.run(noce, lose)).rejects.toBe(lost);
  await store();
  const over = { error: 'No session', isSessionOver: true };
  // Hits the look-up at the start of the next `run`. The end of a session doesn't settle the
  // doubt, so the run after it can still find row 8.
  list.mockRejectedValueOnce(over);
  await expect(once.run(noce, store)).rejects.toBe(over);
  const send = vi.fn();
  await once.run(noce, send);
  expect(send).not.toHaveBeenCalled();
});

it('returns the item of a lost answer with its own values, if they were corrected since', async () => {
  const { rows, store, once, lose } = service();
  await expect(once.run(noce, lose)).rejects.toBe(lost);
  await store();
  const corrected = { name: 'Noce', height: '3 m' };
  // The result carries the values of the first attempt, not the corrected ones, so that the caller
  // can see what is left to correct.
  expect(await once.run(corrected, () => store())).toEqual({ record: rows[1], values: noce });
  expect(rows).toHaveLength(2);
});

it('tells about an item that cannot be corrected, before it creates the wanted one', async () => {
  const { rows, store, once, lose } = service();
  const create = () =>
    once.runUncorrected<unknown>(
      { name: 'Noce' },
      () => store(),
      ({ name }) => name,
    );
  await expect(once.run({ name: 'Noec' }, lose)).rejects.toBe(lost);
  await store('Noec');
  // Finding "Noec" settles the doubt before the failure is thrown, so the second `create` sends
  // "Noce".
  await expect(create()).rejects.toMatchObject({ name: 'Noec' });
  await create();
  expect(rows.map(({ name }) => name)).toEqual(['Noce', 'Noec', 'Noce']);
});

it('forgets an item that a call has returned during another look-up', async () => {
  const { rows, list, store, once, lose } = service();
  await expect(once.run(noce, lose)).rejects.toBe(lost);
  await store();
  // While `hasArrived` waits for the list, this inner `run` finds row 8, returns it and clears the
  // doubt. The outer look-up must then discard its own match, or the next `run` would return the
  // same row again.
  list.mockImplementationOnce(async () => {
    await once.run(noce, lose);
    return rows;
  });
  expect(await once.hasArrived()).toBe(false);
  await once.run(noce, store);
  expect(rows).toHaveLength(3);
});

it.each([
  { name: 'a success', end: async () => undefined },
  { name: 'a refusal', end: async () => Promise.reject(refused) },
])('has nothing in doubt after $name, and sends an equal item again', async ({ end }) => {
  const { store, once } = service();
  await once.run(noce, end).catch(() => undefined);
  // An equal row with a higher id would be taken for the lost item if the doubt were still there.
  await store();
  const send = vi.fn();
  await once.run(noce, send);
  expect(send).toHaveBeenCalledOnce();
});

it('sends nothing while the existing items cannot be loaded', async () => {
  const { list, once } = service();
  // The first rejection hits `lookAhead`, which swallows it. The second hits the repeated look-up
  // in `run`, which fails before anything is sent.
  list.mockRejectedValueOnce(lost).mockRejectedValueOnce(lost);
  once.lookAhead();
  const send = vi.fn();
  await expect(once.run(noce, send)).rejects.toBe(lost);
  expect(send).not.toHaveBeenCalled();
  await once.run(noce, send);
  expect(send).toHaveBeenCalledOnce();
});

it.each([
  { what: 'takes the only item for', others: [], isTold: false },
  { what: 'says that one of several items may be', others: ['Pino'], isTold: true },
])('$what the lost one if the service has refused to list any before', async ({ others, isTold }) => {
  const { rows, list, once, store, lose } = service();
  rows.pop();
  // The refusals hit `lookAhead` and the look-up before the request, so no highest id is known.
  // The third rejection hits the look-up after the lost answer.
  list.mockRejectedValueOnce(refused).mockRejectedValueOnce(refused).mockRejectedValueOnce(lost);
  once.lookAhead();
  await expect(once.run(noce, lose)).rejects.toBe(lost);
  await store();
  // Without a known id, all rows count as new. Next to "Pino", "Noce" could be a colleague's, so
  // the user is told instead.
  for (const other of others) {
    await store(other);
  }
  const send = vi.fn();
  const result = await once.run(noce, send).catch((failure: unknown) => failure);
  expect([result instanceof OwnFailure, send.mock.calls.length]).toEqual([isTold, 0]);
});

it.each([
  { what: 'to list any', refuses: async () => Promise.reject(refused), isIt: () => true },
  {
    what: 'to tell whether it is the same',
    refuses: async () => [{ id: 9 }],
    isIt: async () => Promise.reject(refused),
  },
])(
  'says once that an item may exist if the service refuses $what after a lost answer',
  async ({ refuses, isIt }) => {
    // The empty first list makes 0 the highest known id, so `run` needs no other list before it
    // sends.
    const list = vi
      .fn<() => Promise<{ id: number }[]>>()
      .mockResolvedValueOnce([])
      .mockImplementation(refuses);
    const once = new CreateOnce<typeof noce, { id: number }>(list, isIt);
    await expect(once.run(noce, () => Promise.reject(lost))).rejects.toBe(lost);
    const send = vi.fn();
    await expect(once.run(noce, send)).rejects.toBeInstanceOf(OwnFailure);
    expect(send).not.toHaveBeenCalled();
    // The failure above has ended the doubt, so this call sends even though the service still
    // refuses.
    await once.run(noce, send);
    expect(send).toHaveBeenCalledOnce();
  },
);
