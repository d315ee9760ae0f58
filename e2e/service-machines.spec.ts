/*
 * Checks the data of machines, their parameters, cost rows and voice recordings through the
 * requests of the apps in a box. Nearly all addresses are built by at, which names the box and the
 * app, and the server has to refuse a pair that doesn't fit. The days come from factoryDays, so
 * the expected events depend on the kind of day. Tests that write read the list again afterwards,
 * to show that refused requests changed nothing and accepted ones did.
 */
import type { MachineNodeValue, MachineOnOffRecord, MachineParam } from '../src/contract/machines';
import type { AudioRecord, CostReportRow } from '../src/contract/reports';
import { Caller, test } from './callers';
import { factoryDays } from './factory-days';
import { expect } from './fixtures';

const HALL = 102;
const CUTTING = 130;
const EMPTY = 2702;
const LADYBIRDS = 601;

/**
 * Ids of apps. They are strings because they become the middle part of an app_uid, as in
 * app-27-102.
 */
const [BELCARO, COSTS, RILVANO, TAVESSA, QD, ROBOT, RECORDINGS] = ['27', '26', '28', '29', '37', '25', '46'];
const refused = { error: expect.any(String) };

/** URL of a request for an app in a box; `more` is appended to its query. */
const at = (path: string, box: number, fid: string, more = '') =>
  `${path}?context_id=${box}&app_uid=app-${fid}-${box}${more}`;

/**
 * The line is a part of the path and must belong to the app whose fid is given. The cast only
 * informs the compiler, so a refusal would pass through it unnoticed.
 */
const onOff = (caller: Caller, line: string, box: number, fid: string, more: string) =>
  caller.ask('GET', at(`morvik/${line}/list/on-off`, box, fid, more)) as Promise<{
    items: MachineOnOffRecord[];
    total: number;
  }>;

test('a machine has a month of data up to now, and its counters match its events', async ({ signedIn }) => {
  const anna = await signedIn('anna');
  const eventsOn = (day: string) =>
    onOff(anna, 'belcaro', HALL, BELCARO, `&sort=id&order=asc&from_date=${day}`);
  const { items, total } = await eventsOn(factoryDays.busy);
  // No page size is sent, and all 5000 events of the busy day must arrive in one answer.
  expect([items.length, total]).toEqual([5000, 5000]);
  const times = items.map(({ timestamp }) => timestamp);
  // The copy is needed because sort works in place; without it the list would be compared with
  // itself. Sorting by id must give the order of time too.
  expect(times).toEqual([...times].sort());
  // When the clocks change, this hour is missing or occurs twice.
  expect(times.filter((time) => time!.slice(11, 13) === '02')).toEqual([]);

  const log = (node: string, page: number): Promise<{ items: MachineNodeValue[]; total: number }> => {
    const query = `&sort=time&order=asc&page=${page}&per_page=100&from_date=${factoryDays.busy}`;
    return anna.ask('GET', at(`morvik/belcaro/node/${node}`, HALL, BELCARO, query));
  };
  // The last event carries the count of parts for the day, and the log of the node must have one
  // row per part. With 301 parts the last page is ceil(301 / 100) = 4, and its last value is 301.
  const parts = items.at(-1)!.part_done!;
  expect(parts).toBeGreaterThan(300);
  const lastPage = await log('PartDone', Math.ceil(parts / 100));
  expect(lastPage.total).toBe(parts);
  expect(lastPage.items.at(-1)).toMatchObject({ value: parts });

  // Days on which nothing was recorded give an empty list, not an error.
  for (const day of [factoryDays.sunday, factoryDays.future, factoryDays.beforeTheMonth]) {
    expect(await eventsOn(day), day).toEqual({ items: [], total: 0 });
  }
  const morning = (await eventsOn(factoryDays.standstill)).items.map(({ timestamp }) =>
    timestamp!.slice(11, 13),
  );
  // One hour per assertion: with several hours in the array, the negated matcher would pass as
  // soon as one of them was missing.
  expect(morning).not.toEqual(expect.arrayContaining(['09']));
  expect(morning).toEqual(expect.arrayContaining(['05', '15']));
  const today = await eventsOn(factoryDays.today);
  // The Swedish format puts the year first and pads each part, so it can be compared with a
  // timestamp as text. It is taken after the request, so events that were just recorded can't lie
  // behind it.
  const now = new Date().toLocaleString('sv-SE', { timeZone: 'Europe/Rome' });
  expect(today.items[0]).toMatchObject({ action: 1 });
  expect(today.items.at(-1)!.timestamp! <= now).toBe(true);
  // A node that the machine doesn't have is refused instead of giving an empty log.
  expect(await anna.ask('GET', at('morvik/belcaro/node/Warp', HALL, BELCARO))).toEqual(refused);
});

test('robots list their newest records first, in pages without gaps', async ({ signedIn }) => {
  const anna = await signedIn('anna');
  // No order is sent, so this shows the default one.
  const page = (number: number) =>
    onOff(anna, 'lenta1', CUTTING, ROBOT, `&per_page=200&from_date=${factoryDays.busy}&page=${number}`);
  const [first, second] = [await page(1), await page(2)];
  expect(first.items).toHaveLength(200);
  const ids = [...first.items, ...second.items].map(({ id }) => id);
  expect(ids).toEqual([...ids].sort((one, other) => other - one));
  // The two pages together must hold each record once. If a record were repeated or skipped at the
  // border of the pages, there would be fewer different ids than the total.
  expect(new Set(ids).size).toBe(first.total);
});

test('only administrators can create, change and delete parameters', async ({ signedIn }) => {
  const [anna, bruno, carla] = await Promise.all(['anna', 'bruno', 'carla'].map(signedIn));
  const list = (caller: Caller, type = 4): Promise<MachineParam[]> =>
    caller.ask('GET', at('morvik/belcaro/list/params', HALL, BELCARO, `&sort=id&morvik_type=${type}`));
  // Spread after the parameter in create, so its box, app and type win over fields of the same
  // name.
  const place = { context_id: HALL, app_uid: `app-${BELCARO}-${HALL}`, lenta_type: 4 };
  const create = (caller: Caller, param: object) =>
    caller.ask('POST', 'morvik/belcaro/param?env=production', { data: { ...param, ...place } });
  const one = (id: number, type = 4) =>
    at(`morvik/belcaro/param/${id}`, HALL, BELCARO, `&lenta_type=${type}`);

  expect(await create(anna, { key: 'luce', value: '1' })).toEqual({});
  // Creating answers with an empty object, so the id has to be read from the list, where the
  // newest row is the last when sorted by id.
  const created = (await list(anna)).at(-1)!;
  expect(created).toEqual({ id: created.id, key: 'luce', value: '1' });
  const changed = { ...created, value: '2' };
  expect(await anna.ask('PUT', one(created.id), { data: changed })).toEqual(changed);

  expect(await create(bruno, { key: 'luce', value: '3' })).toEqual(refused);
  expect(await create(anna, { key: 'luce', value: ' ' })).toEqual(refused);
  // The parameter was created with type 4, so its id together with type 5 must not reach it.
  expect(await anna.ask('PUT', one(created.id, 5), { data: changed })).toEqual(refused);
  expect(await bruno.ask('PUT', one(created.id), { data: changed })).toEqual(refused);
  expect(await bruno.ask('DELETE', one(created.id))).toEqual(refused);
  expect(await list(carla)).toEqual(refused);
  // Bruno may read the list, unlike carla, and it still shows the value that anna set before the
  // refused requests.
  expect((await list(bruno)).at(-1)).toEqual(changed);
  expect(await anna.ask('DELETE', one(created.id))).toEqual({});
  expect(await list(anna)).not.toContainEqual(changed);
});

test('any member can change the value of a named parameter, but nothing else', async ({ signedIn }) => {
  const [anna, bruno] = await Promise.all(['anna', 'bruno'].map(signedIn));
  for (const [line, box, fid] of [
    ['tavessa', CUTTING, TAVESSA],
    ['qd', HALL, QD],
  ] as const) {
    // The same query is repeated at the end of the loop, so that both reads return the same first
    // parameter.
    const [param] = await bruno.ask('GET', at(`morvik/${line}/list/params`, box, fid, '&sort=id&order=asc'));
    expect(param).toMatchObject({ label: expect.any(String), unit: expect.any(String) });
    const address = at(`morvik/${line}/param/${param.id}`, box, fid);
    const data = { ...param, value: '7' };
    expect(await bruno.ask('PUT', address, { data })).toEqual(data);
    // Not even an administrator can delete a parameter of these lines.
    expect(await anna.ask('DELETE', address)).toEqual(refused);

    const { groups } = await anna.ask('GET', `context/${box}/groups`);
    const guests = groups.find(({ category }: { category: string }) => category === '2');
    // Leaves bruno only the group of category 2. He can still read the parameters after this but
    // no longer change them.
    await anna.ask('POST', 'group/update', {
      action: 'modify-ug',
      objid: box,
      tguser: bruno.user.id,
      newgroups: [guests.id],
    });
    expect(await bruno.ask('PUT', address, { data: param })).toEqual(refused);
    const [kept] = await bruno.ask('GET', at(`morvik/${line}/list/params`, box, fid, '&sort=id&order=asc'));
    // The refused request would have restored the first value, so finding 7 shows that it had no
    // effect.
    expect(kept).toEqual(data);
  }
});

test('the figures and the marker of a cost row are calculated from the input', async ({ signedIn }) => {
  const [anna, bruno] = await Promise.all(['anna', 'bruno'].map(signedIn));
  const list = (more: string): Promise<{ items: CostReportRow[]; total: number }> =>
    anna.ask('GET', at('morvik/list/cost-reporting', HALL, COSTS, more));
  const { items, total } = await list('&sort=diff&order=desc');
  expect(new Set(items.map(({ marker }) => marker))).toEqual(new Set(['red', 'yellow', 'green', 'error']));
  // Rows without a difference count as the lowest, which puts them last in a descending list.
  const differences = items.map(({ diff }) => Number(diff || -Infinity));
  // Subtracting -Infinity from itself gives NaN, which the fallback turns into 0, so that two
  // empty rows count as equal.
  expect(differences).toEqual([...differences].sort((one, other) => other - one || 0));
  // Three full pages of 40 come before this one, so it holds what is left after 120 rows.
  expect((await list('&sort=id&page=4&per_page=40')).items).toHaveLength(total - 120);

  const known = items[0];
  const real = Number(known.production_cost_from_gamma);
  // With a real cost of 10, the calculated cost is sent as 5,000 and the price as 40. The real
  // cost is then 100 % above the calculated one, and 30 of 40, or 75 %, remain as margin. The
  // comma tests the Italian way of writing decimals.
  const form = {
    article: known.article,
    production_cost_calculated: (real / 2).toFixed(3).replace('.', ','),
    last_price: String(real * 4),
    description: '',
  };
  const rows = at('morvik/cost-reporting', HALL, COSTS);
  const created: CostReportRow = await anna.ask('POST', rows, form);
  expect(created).toMatchObject({ ...form, diff_percentage: '100.00', margin: '75.00', marker: 'red' });
  const row = at(`morvik/cost-reporting/${created.id}`, HALL, COSTS);
  // Text instead of a number is stored, but no difference can be calculated from it. The margin
  // needs only the price and the real cost, so it stays.
  const changed = await anna.ask('PUT', row, { ...form, production_cost_calculated: 'circa 12' });
  expect(changed).toMatchObject({ id: created.id, diff: '', margin: '75.00', marker: 'error' });

  expect(await anna.ask('POST', rows, { ...form, article: '' })).toEqual(refused);
  expect(await bruno.ask('POST', rows, form)).toEqual(refused);
  expect(await bruno.ask('PUT', row, form)).toEqual(refused);
  expect(await bruno.ask('DELETE', row)).toEqual(refused);
  expect((await list('&sort=id')).items.at(-1)).toEqual(changed);
  expect(await anna.ask('DELETE', row)).toEqual({});
  expect((await list('')).total).toBe(total);
});

test('filters recordings by sentiment and age, and their audio can be played and sought without a session', async ({
  page,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  const list = (more: string): Promise<{ items: AudioRecord[]; total: number }> =>
    anna.ask('GET', at('dizurizev/audio/list', LADYBIRDS, RECORDINGS, more));
  for (const mood of ['POSITIVE', 'NEGATIVE', 'NEUTRAL', 'MIXED']) {
    const { items, total } = await list(`&sentiment=${mood}&age=9`);
    // Needed because every is true for an empty list and would prove nothing.
    expect(total, mood).toBeGreaterThan(0);
    expect(items.every(({ audio_sentiment, age }) => audio_sentiment === mood && age >= 9)).toBe(true);
  }
  const [{ id }] = (await list('')).items;
  const { signedURL } = await anna.ask('GET', at(`dizurizev/audio/detail/${id}`, LADYBIRDS, RECORDINGS));
  // Without its query, which holds the signature, the address must not open the recording.
  expect((await page.request.get(signedURL.split('?')[0])).status()).toBe(403);

  await page.goto('legal/terms');
  // Runs inside the browser, so it can use only the address passed to it and return only plain
  // values.
  const audio = await page.evaluate(async (address) => {
    const audio = new Audio(address);
    // The handlers are set before load starts, so that neither event can be missed. An error
    // rejects the promise instead of leaving the test waiting.
    const loaded = new Promise((resolve, reject) => {
      audio.oncanplaythrough = resolve;
      audio.onerror = reject;
    });
    audio.load();
    await loaded;
    // This handler also has to exist before the position changes. Seeking to a second before the
    // end works only if the server lets the browser reach that part.
    const seeked = new Promise((resolve) => (audio.onseeked = resolve));
    audio.currentTime = audio.duration - 1;
    await seeked;
    const { duration, currentTime } = audio;
    const bytes = await (await fetch(address)).arrayBuffer();
    // Decoding needs a context but no rendering, so one channel and one frame are enough.
    const sound = await new OfflineAudioContext(1, 1, 44_100).decodeAudioData(bytes);
    // At 44,100 samples a second this covers a little over the first second. The limit also keeps
    // the number of arguments passed to Math.max moderate. A silent file would stay near 0.
    const loudest = Math.max(...sound.getChannelData(0).subarray(0, 50_000));
    return { duration, rest: duration - currentTime, loudest };
  }, signedURL);
  expect(audio.duration).toBeGreaterThan(3);
  expect(audio.rest).toBeCloseTo(1);
  expect(audio.loudest).toBeGreaterThan(0.1);
});

test('each box has its own machine data, and an app can read only that of its box', async ({ signedIn }) => {
  const anna = await signedIn('anna');
  const lists = [
    ['morvik/belcaro/list/on-off', BELCARO],
    ['morvik/list/cost-reporting', COSTS],
    ['morvik/rilvano/list/production', RILVANO],
    ['morvik/rilvano/list/stop', RILVANO],
  ];
  const { busy } = factoryDays;
  // The date is sent under both names, so that one query serves all four lists.
  const day = `&from_date=${busy}&init_date=${busy}`;
  for (const [path, fid] of lists) {
    expect((await anna.ask('GET', at(path, HALL, fid, day))).total, path).toBeGreaterThan(0);
    expect(await anna.ask('GET', at(path, EMPTY, fid, day)), path).toEqual({ items: [], total: 0 });
    // No app, the same app of another box, and another app of this box: none of them may read the
    // data of this app.
    for (const appUid of ['', `app-${fid}-${EMPTY}`, `app-17-${HALL}`]) {
      const query = `?context_id=${HALL}&app_uid=${appUid}${day}`;
      expect(await anna.ask('GET', path + query), appUid).toEqual(refused);
    }
  }
});
