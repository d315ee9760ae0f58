/*
 * Compares the figures of the summary with the lists they count, for users with very different
 * access, and checks the order of the planner events shown there. Most expected figures are not
 * written down but taken from the list requests, so both must follow the same rules on access.
 * Only the order counts and a few sizes are fixed by the prepared data. The last test adds an
 * event of its own after reading the others.
 */
import type { PlannerEvent } from '../src/contract/planner';
import { Caller, test } from './callers';
import { expect } from './fixtures';

const FERRI_ARREDI = 1;
const ACADEMY = 27;
const SAILING = 32;

/**
 * Works for lists and figures alike, since both carry a `total`.
 */
const total = async (caller: Caller, path: string): Promise<number> => (await caller.ask('GET', path)).total;

test('each figure equals the length of the list that it belongs to', async ({ signedIn }) => {
  for (const { name, oxels, boxes } of [
    // All groups of box 2903 are inactive, box 20 has 2,000 contexts, and box 38 has 300 people.
    { name: 'anna', oxels: 35, boxes: [FERRI_ARREDI, 110, 20, 38, 2903] },
    { name: 'carla', oxels: 9, boxes: [FERRI_ARREDI, 110] },
    { name: 'hamid', oxels: 9, boxes: [FERRI_ARREDI] },
    { name: 'ugo', oxels: 0, boxes: [] },
  ]) {
    const caller = await signedIn(name);
    // The size of this list is the length of the array, so a page must be large enough to hold
    // every place; the highest number expected here is 35.
    const list = { action: 'list', in_current_cluster: false, per_page: 1000 };
    const sizes = {
      places: (await caller.ask('POST', 'place/update', list)).length,
      people: await total(caller, 'people'),
      invitations: (await caller.ask('GET', 'received-invitations')).length,
      organizations: Object.keys(await caller.ask('GET', 'organization/my-list')).length,
    };
    // A fixed number guards against the list and the figure being wrong in the same way.
    expect(sizes.places, name).toBe(oxels);
    for (const [what, size] of Object.entries(sizes)) {
      expect(await total(caller, `summary/${what}-count`), `${what} of ${name}`).toBe(size);
    }
    for (const box of boxes) {
      const figure = (what: string) => caller.ask('GET', `context/${box}/summary/${what}`);
      const where = `${box}, ${name}`;
      // The list is asked for 5 rows only, but its `total` covers all pages, as for the 2,000
      // contexts of box 20.
      expect(await figure('contexts-count'), where).toEqual({
        total: await total(caller, `context?objid=${box}&in_all_child=no&page_number=1&per_page=5`),
      });
      expect(await figure('people-count'), where).toEqual({
        total: await total(caller, `context/${box}/people`),
      });
      // Two requests are needed: the total includes inactive groups, so in box 2903 it differs
      // from the active count, which is 0.
      expect(await figure('groups-count'), where).toEqual({
        total: await total(caller, `context/${box}/groups`),
        active: await total(caller, `context/${box}/groups?active=true`),
      });
    }
  }
});

test('refuses the figures of a box to users without access', async ({ signedIn }) => {
  // The figures have two forms of address, with the box before or after the name of the figure,
  // and both must refuse Elena.
  const elena = await signedIn('elena');
  const ofBox = ['contexts-count', 'people-count', 'groups-count', 'place-owner'];
  const ofOxel = ['myorder-count', 'sp-order-count', 'context-message-count'];
  for (const path of [
    ...ofBox.map((what) => `context/${ACADEMY}/summary/${what}`),
    ...ofOxel.map((what) => `summary/${what}/${ACADEMY}`),
  ]) {
    expect(await elena.ask('GET', path), path).toEqual({ error: expect.any(String) });
  }
});

test('counts the orders of the last 30 days for customers and for sellers', async ({ signedIn }) => {
  const [anna, bruno, carla] = await Promise.all(['anna', 'bruno', 'carla'].map(signedIn));
  // Anna's figures for sellers come as one entry per provider. Limited to the academy, provider 52
  // stays in the list with zeros instead of disappearing.
  const academy = { providerId: 51, providerName: 'Accademia del legno', stats: { PEND: 3, ACPT: 3 } };
  const courses = { providerId: 52, stats: { PEND: 1, ACPT: 1 } };
  for (const { caller, path, expected } of [
    { caller: anna, path: 'myorder-count', expected: { PEND: 1, ACPT: 2 } },
    { caller: anna, path: `myorder-count/${ACADEMY}`, expected: { PEND: 0, ACPT: 0 } },
    { caller: anna, path: 'sp-order-count', expected: [academy, courses] },
    {
      caller: anna,
      path: `sp-order-count/${ACADEMY}`,
      expected: [academy, { providerId: 52, stats: { PEND: 0, ACPT: 0 } }],
    },
    { caller: bruno, path: 'myorder-count', expected: { PEND: 2, ACPT: 1 } },
    { caller: bruno, path: 'sp-order-count', expected: [] },
    { caller: carla, path: 'myorder-count', expected: { PEND: 0, ACPT: 0 } },
  ]) {
    // Fields not named in `expected` are ignored, but arrays must have the same length, so `[]`
    // really means no sellers.
    expect(await caller.ask('GET', `summary/${path}`), path).toMatchObject(expected);
  }
});

test('lists upcoming events first, and past ones after them, latest first', async ({ signedIn }) => {
  const anna = await signedIn('anna');
  // Without `from_summary` the answer serves as the full list; `page` asks for the same events in
  // the order of the summary, 5 at a time.
  const events = (objid: number, wanted?: object): Promise<PlannerEvent[]> =>
    anna.ask('POST', 'planner/planUpdate', { action: 'get', objid, ...wanted });
  const page = (objid: number, page_number: number) =>
    events(objid, { from_summary: 'yes', page_number, per_page: 5 });

  const all = await events(FERRI_ARREDI);
  const now = Date.now();
  // Rounding up includes a last page that is not full: 12 events would need 3 pages.
  const pages = await Promise.all(
    Array.from({ length: Math.ceil(all.length / 5) }, (_, index) => page(FERRI_ARREDI, index + 1)),
  );
  expect(pages[0]).toHaveLength(5);
  const ordered = pages.flat();
  // Sorting makes the order irrelevant, so this comparison shows only that no event is lost or
  // repeated between pages.
  const ids = (some: PlannerEvent[]) => some.map(({ id }) => id).sort();
  expect(ids(ordered)).toEqual(ids(all));
  // Events without times are covered by the last part of this test.
  const timed = ordered.filter(({ start, end }) => start < end);
  const isOver = ({ end }: PlannerEvent) => Date.parse(end) < now;
  const coming = timed.filter((event) => !isOver(event)).map(({ start }) => start);
  const over = timed.filter(isOver).map(({ start }) => start);
  // With more than 5 events on each side, both orders are tested across the edge of a page.
  expect([coming.length, over.length].every((count) => count > 5)).toBe(true);
  // Upcoming events run from the earliest start, past ones from the latest. Starts are compared as
  // text, and the copies keep `sort` from changing the lists.
  expect(timed.map(({ start }) => start)).toEqual([...[...coming].sort(), ...[...over].sort().reverse()]);

  // Start and end are both today's midnight, which has already passed, yet the event is expected
  // at the top of the page.
  const midnight = new Date(new Date().setHours(0, 0, 0, 0)).toISOString();
  await anna.write(SAILING, 'Oggi si vernicia.', 'planner', {
    type: 'planner',
    title: 'Vernice',
    start: midnight,
    end: midnight,
  });
  expect((await page(SAILING, 1)).map(({ title }) => title)).toEqual(['Vernice', 'Uscita verso Monte Isola']);
});
