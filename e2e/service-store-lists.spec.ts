/*
 * Checks the lists of courses, enrolments and memberships by comparing answers of the service with
 * each other: pages against the whole list, single records against their rows, and filtered
 * requests against the same filter applied here. Three helpers build the requests for a signed-in
 * caller, and the tests only read. A few fixed figures, such as 25 courses and 2000 memberships,
 * tie the tests to the prepared data.
 */
import type { ConfigurableProduct, CourseSubscription, Membership } from '../src/contract/store';
import { Caller, test } from './callers';
import { expect } from './fixtures';

const [TRAINING, FIRE, KINDERGARTEN, ACADEMY, WORKSHOP] = [5, 501, 6, 27, 2702];

interface Page<Row> {
  items: Row[];
  total: number;
}

/**
 * The query goes into the address as it is, so values with special characters must be encoded by
 * the calling test.
 */
const offersIn = (caller: Caller, box: number, query = ''): Promise<Page<ConfigurableProduct>> =>
  caller.ask('GET', `context/${box}/store?${query}`);

/**
 * Unlike the two page helpers, this one encodes the search text itself and gets a bare array
 * without a total.
 */
const enrolmentsIn = (caller: Caller, box: number, search = ''): Promise<CourseSubscription[]> =>
  caller.ask('GET', `courses/subscription/context/${box}?search=${encodeURIComponent(search)}`);

const membershipsIn = (caller: Caller, box: number, query = ''): Promise<Page<Membership>> =>
  caller.ask('GET', `courses/subscription/context/${box}?membership=YES&${query}`);

test('returns courses in pages, including those of the contexts below', async ({ signedIn }) => {
  const anna = await signedIn('anna');
  const all = await offersIn(anna, ACADEMY);
  expect(all.total).toBe(25);
  // 25 courses in pages of 10 give 10, 10 and 5. Page 4 lies past the end: it is empty, but still
  // reports the total.
  const pages = await Promise.all(
    [1, 2, 3, 4].map((page) => offersIn(anna, ACADEMY, `page=${page}&per_page=10`)),
  );
  expect(pages.map(({ items, total }) => [items.length, total])).toEqual([
    [10, 25],
    [10, 25],
    [5, 25],
    [0, 25],
  ]);
  // Joined pages match the whole list only if the order stays the same between requests, with no
  // row repeated or skipped.
  expect(pages.flatMap(({ items }) => items)).toEqual(all.items);

  const [newest] = all.items;
  expect(await anna.ask('GET', `store/product/type/configurable/id/${newest.id}`)).toEqual(newest);

  const below = await offersIn(anna, WORKSHOP);
  expect(below.items).toEqual(all.items.filter(({ context_id }) => context_id === WORKSHOP));
  // This also fails for an empty list, so the comparison above cannot pass with nothing on both
  // sides.
  expect(new Set(below.items.map((offer) => offer.real_context_name))).toEqual(new Set(['Prove di bottega']));
  expect(await offersIn(anna, KINDERGARTEN)).toEqual({ items: [], total: 0 });
});

test('a search finds words with special characters in every list', async ({ signedIn }) => {
  const anna = await signedIn('anna');
  // Each text breaks if it is not encoded: "&" would end the parameter, "%" starts an escape, and
  // "+" is read as a space.
  for (const words of ['R&D', '50%', 'a+b']) {
    const search = `search=${encodeURIComponent(words)}`;
    const [{ items: offers }, enrolments, { items: memberships }] = await Promise.all([
      offersIn(anna, TRAINING, search),
      enrolmentsIn(anna, TRAINING, words),
      membershipsIn(anna, TRAINING, search),
    ]);
    const found = [
      offers.map(({ text }) => text.it!.title),
      enrolments.map(({ courseTitle }) => courseTitle),
      memberships.map(({ orders }) => orders.sub_product_name),
    ];
    for (const titles of found) {
      // Without this check, an empty result would pass the next one.
      expect(titles).not.toEqual([]);
      expect(titles.filter((title) => !title.includes(words))).toEqual([]);
    }
  }
});

test('enrolments can be searched by every visible field, and match the number of accepted orders', async ({
  signedIn,
}) => {
  const anna = await signedIn('anna');
  const all = await enrolmentsIn(anna, ACADEMY);
  // More than four attendees are needed because the fifth one is searched for below.
  const team = all.find(({ attendees }) => attendees.length > 4)!;
  // Builds the date as an Italian reader sees it, such as "05 mar 2025".
  const day = new Date(team.orderCreatedOn).toLocaleDateString('it', {
    day: '2-digit',
    month: 'short',
    year: 'numeric',
  });
  const { attendeeName, readable_code } = team.attendees[4];
  const { courseTitle, sessionTitle, orderCode } = team;
  for (const shown of [day, attendeeName, readable_code, courseTitle, sessionTitle, orderCode]) {
    expect(await enrolmentsIn(anna, ACADEMY, shown), shown).toContainEqual(team);
  }
  // One matching part is not enough: the added word must empty the result.
  expect(await enrolmentsIn(anna, ACADEMY, `${attendeeName} nobody`)).toEqual([]);

  const since = Date.now() - 30 * 24 * 3600_000;
  const [{ stats }] = await anna.ask('GET', `summary/sp-order-count/${ACADEMY}`);
  expect(all.filter(({ orderCreatedOn }) => Date.parse(orderCreatedOn) > since)).toHaveLength(stats.ACPT);
});

test('returns sorted pages of memberships, and all memberships of a member or an order', async ({
  signedIn,
}) => {
  const anna = await signedIn('anna');
  const query = 'per_page=25&sort=last_name';
  // 2000 rows in pages of 25 make 80 pages, so the last row of page 80 in descending order has the
  // name that comes first in ascending order.
  const [first, last] = await Promise.all([
    membershipsIn(anna, TRAINING, `${query}&order=asc&page=1`),
    membershipsIn(anna, TRAINING, `${query}&order=desc&page=80`),
  ]);
  expect([first.total, last.total, first.items.length, last.items.length]).toEqual([2000, 2000, 25, 25]);
  expect(first.items[0].last_name).toBe('Agazzi');
  expect(last.items[24].last_name).toBe('Agazzi');

  const { items: newest } = await membershipsIn(anna, TRAINING, 'per_page=150&sort=order_id&order=desc');
  // Sorting by order puts memberships of one order side by side, so comparing each row with the
  // next finds an order with several. The last row has no next one, hence the `?.`.
  const [shared] = newest.filter((one, index) => newest[index + 1]?.orderId === one.orderId);
  const ofOrder: Membership[] = await anna.ask(
    'GET',
    `memberships-type/order/${shared.orderId}/context/${TRAINING}`,
  );
  expect(ofOrder).toEqual(newest.filter(({ orderId }) => orderId === shared.orderId));
  // A member's other memberships may be older than the 150 rows above, so this comparison needs
  // the full list.
  const { items: all } = await membershipsIn(anna, TRAINING, 'sort=order_id&order=desc');
  const ofMember = await anna.ask('GET', `memberships-type/member/${shared.member_id}/context/${TRAINING}`);
  expect(ofMember).toEqual(all.filter(({ member_id }) => member_id === shared.member_id));
});

test('refuses requests about members to users without access to the box', async ({ signedIn }) => {
  const ugo = await signedIn('ugo');
  for (const path of [
    `context/${FIRE}/store`,
    `courses/subscription/context/${FIRE}`,
    `courses/subscription/context/${FIRE}?membership=YES`,
    `memberships-type/member/63000/context/${FIRE}`,
    `memberships-type/order/63000/context/${FIRE}`,
  ]) {
    expect(await ugo.ask('GET', path), path).toEqual({ error: expect.any(String) });
  }
});
