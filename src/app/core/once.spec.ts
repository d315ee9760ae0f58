import { CreateOnce } from './once';

const lost = { error: 'No answer', unanswered: true } as const;
const refused = { error: 'Not now' };

/** A service that stores rows and whose answers may get lost. */
function service() {
  const rows = [{ id: 7, name: 'Noce' }];
  const once = new CreateOnce(async () => rows);
  const store = async () => void rows.push({ id: rows.length + 7, name: 'Noce' });
  const create = (send: () => Promise<void>) => once.run('Noce', send, ({ name }) => name === 'Noce');
  return { rows, store, once, create };
}

it('finds the new item after a lost answer, and not a similar one from before', async () => {
  const { rows, store, create } = service();
  await create(async () => {
    await store();
    throw lost;
  });
  expect(rows).toHaveLength(2);
});

it('finds an item that was created late, and does not send it again', async () => {
  const { store, create } = service();
  await expect(create(async () => Promise.reject(lost))).rejects.toBe(lost);
  await store();
  const send = vi.fn();
  await create(send);
  expect(send).not.toHaveBeenCalled();
});

it('does not mistake the item of a lost answer for a different one that is sent next', async () => {
  const { rows, store, once } = service();
  const sendAs = (what: string, send: () => Promise<void>) => once.run(what, send, () => true);
  await expect(sendAs('Noce, 2 m', async () => Promise.reject(lost))).rejects.toBe(lost);
  await store();
  await expect(sendAs('Noce, 3 m', async () => Promise.reject(lost))).rejects.toBe(lost);
  await sendAs('Noce, 3 m', store);
  expect(rows).toHaveLength(3);
});

it('returns the item of a lost answer to be changed, if its text was corrected since', async () => {
  const { rows, store, once } = service();
  const arrived = vi.fn();
  const sendAs = (what: string, send: () => Promise<void>) => once.run(what, send, () => true, arrived);
  await expect(sendAs('Noce', async () => Promise.reject(lost))).rejects.toBe(lost);
  await store();
  expect(await sendAs('Noce, 3 m', store)).toBe(rows[1]);
  expect([rows.length, arrived.mock.calls.length]).toEqual([2, 1]);
});

it('sends again after a refusal, even if others have created a similar item', async () => {
  const { store, create } = service();
  await expect(create(async () => Promise.reject(refused))).rejects.toBe(refused);
  await store();
  const send = vi.fn();
  await create(send);
  expect(send).toHaveBeenCalledOnce();
});

it('sends nothing while the existing items cannot be loaded', async () => {
  const list = vi.fn().mockRejectedValueOnce(lost).mockResolvedValue([]);
  const once = new CreateOnce(list);
  const send = vi.fn();
  await expect(once.run('Noce', send, () => true)).rejects.toBe(lost);
  expect(send).not.toHaveBeenCalled();
  await once.run('Noce', send, () => true);
  expect(send).toHaveBeenCalledOnce();
});

it('creates an item although the existing ones are refused, and takes no older one for it', async () => {
  const { rows, store } = service();
  const list = vi.fn(async () => rows).mockRejectedValueOnce(refused);
  const once = new CreateOnce(list);
  const isIt = () => true;
  await expect(once.run('Noce', async () => Promise.reject(lost), isIt)).rejects.toBe(lost);
  const storeUnheard = async () => {
    await store();
    throw lost;
  };
  expect(await once.run('Noce', storeUnheard, isIt)).toBe(rows[1]);
});

it('sends nothing after another user has signed in', async () => {
  const once = new CreateOnce(async () => []);
  const send = vi.fn();
  localStorage.setItem('authToken', 'Anna');
  const sending = once.run('Noce', send, () => true);
  localStorage.setItem('authToken', 'Bruno');
  await expect(sending).rejects.toThrow('over');
  expect(send).not.toHaveBeenCalled();
});
