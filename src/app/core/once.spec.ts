import { CreateOnce, createAnewFor } from './once';

const lost = { error: 'No answer', unanswered: true } as const;
const refused = { error: 'Not now' };

interface Tree {
  name: string;
  height?: string;
}

/** A service that stores trees and whose answers may get lost. The first one exists before each test. */
function service() {
  const rows = [{ id: 7, name: 'Noce', height: '2 m' }];
  const list = vi.fn(async () => rows);
  const once = new CreateOnce<Tree, (typeof rows)[0]>(list);
  const store = async (name = 'Noce', height = '2 m') =>
    void rows.push({ id: rows.length + 7, name, height });
  const storeUnheard = async () => {
    await store();
    throw lost;
  };
  const lose = async () => Promise.reject(lost);
  return { rows, list, once, store, storeUnheard, lose };
}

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
  const corrected = { name: 'Noce nord', height: '2 m' };
  const { values } = await once.run(corrected, () => store('Noce nord'));
  expect([values, rows.length]).toEqual([corrected, 3]);
});

it('returns the item of a lost answer with its own values, if they were corrected since', async () => {
  const { rows, store, once, lose } = service();
  await expect(once.run(noce, lose)).rejects.toBe(lost);
  await store();
  const corrected = { name: 'Noce', height: '3 m' };
  expect(await once.run(corrected, () => store())).toEqual({ record: rows[1], values: noce });
  expect(rows).toHaveLength(2);
});

it('creates another item if what was corrected cannot be changed later', async () => {
  const { rows, store, once, lose } = service();
  const create = createAnewFor<Tree, unknown>(
    ({ name }) => name,
    (values) => once.run(values, () => store(values.name)),
  );
  await expect(once.run({ name: 'Noec' }, lose)).rejects.toBe(lost);
  await store('Noec');
  await create({ name: 'Noce' });
  expect(rows.map(({ name }) => name)).toEqual(['Noce', 'Noec', 'Noce']);
});

it.each([
  { name: 'a success', end: async () => undefined },
  { name: 'a refusal', end: async () => Promise.reject(refused) },
])('has nothing in doubt after $name, and sends an equal item again', async ({ end }) => {
  const { store, once } = service();
  await once.run(noce, end).catch(() => undefined);
  await store();
  const send = vi.fn();
  await once.run(noce, send);
  expect(send).toHaveBeenCalledOnce();
});

it('sends nothing while the existing items cannot be loaded', async () => {
  const { list, once } = service();
  list.mockRejectedValueOnce(lost);
  once.lookAhead();
  const send = vi.fn();
  await expect(once.run(noce, send)).rejects.toBe(lost);
  expect(send).not.toHaveBeenCalled();
  await once.run(noce, send);
  expect(send).toHaveBeenCalledOnce();
});

it('creates an item although the existing ones are refused, and then takes none for it', async () => {
  const { list, once, store, storeUnheard } = service();
  list.mockRejectedValue(refused);
  once.lookAhead();
  await expect(once.run(noce, storeUnheard)).rejects.toBe(lost);
  list.mockReset();
  await store();
  const send = vi.fn();
  await once.run(noce, send);
  expect(send).toHaveBeenCalledOnce();
});
