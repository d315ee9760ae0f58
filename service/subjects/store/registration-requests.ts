/*
 * Lists enrolments and memberships for a box. `inBox` first checks the box for the user and
 * reduces the registrations to their entries, and then `listed` searches them, or a plain filter
 * picks those of one member or order. Memberships are stored oldest first, so the list for a
 * member is reversed to start with the newest.
 */
import type { Language } from '../../../src/contract/basics';
import type { CourseSubscription, Membership } from '../../../src/contract/store';
import { listed } from '../../requests/lists';
import type { Requests, SignedInAsk } from '../../requests/serve';
import { boxFor } from '../boxes/asked-box';
import { idsFrom } from '../boxes/tree';
import { Registration, enrolments, memberships } from './registrations';

/**
 * Days without a time are parsed as midnight in UTC. Formatted in a time zone west of it,
 * "2026-10-03" would come out as 2 October.
 */
const DAY = { day: '2-digit', month: 'short', year: 'numeric', timeZone: 'UTC' } as const;

/** Enrolments and memberships that were bought in a box. */
export const registrationRequests: Requests = {
  signedIn: {
    'GET courses/subscription/context/:boxId': (ask) =>
      ask.query.membership === 'YES' ? listedMemberships(ask) : listedEnrolments(ask),

    'GET memberships-type/member/:id/context/:boxId': (ask): Membership[] =>
      inBox(ask, memberships())
        .filter(({ member_id }) => member_id === Number(ask.params.id))
        .toReversed(),

    'GET memberships-type/order/:id/context/:boxId': (ask): Membership[] =>
      inBox(ask, memberships()).filter(({ orderId }) => orderId === Number(ask.params.id)),
  },
};

/** Includes everything that was bought in the contexts below the box. */
function inBox<Entry extends CourseSubscription | Membership>(
  { user, params }: SignedInAsk,
  registrations: readonly Registration<Entry>[],
): Entry[] {
  // `boxFor` runs before any entry is read, so the check of the box covers all the requests here.
  const boxIds = idsFrom(boxFor(user, params.boxId));
  return registrations.filter(({ boxId }) => boxIds.has(boxId)).map(({ entry }) => entry);
}

/**
 * Only the search text is passed on, so other parameters of the query have no effect. The answer
 * is a bare array, unlike the one for memberships, which has a total.
 */
function listedEnrolments(ask: SignedInAsk): CourseSubscription[] {
  const { rows } = listed(
    inBox(ask, enrolments()),
    { open_search: ask.query.search },
    {
      // Each attendee adds a name and a code, so a search for one person finds the whole
      // enrolment.
      texts: ({ orderCreatedOn, customerName, attendees, courseTitle, sessionTitle, orderCode }) => [
        shownDay(orderCreatedOn, ask.user.language),
        customerName,
        ...attendees.flatMap(({ attendeeName, readable_code }) => [attendeeName, readable_code]),
        courseTitle,
        sessionTitle,
        orderCode,
      ],
    },
  );
  return rows;
}

/**
 * The rest of the query goes to `listed` as it came. The client's column `order_id` is called
 * `orderId` in the entries, hence the mapping.
 */
function listedMemberships(ask: SignedInAsk): { items: Membership[]; total: number } {
  const { search, ...query } = ask.query;
  const { rows: items, total } = listed(
    inBox(ask, memberships()),
    { ...query, open_search: search },
    {
      texts: (membership) => textsOf(membership, ask.user.language),
      columns: { order_id: ({ orderId }) => orderId },
    },
  );
  return { items, total };
}

const textsOf = (membership: Membership, language: Language) => [
  membership.member_id,
  membership.first_name,
  membership.last_name,
  membership.email,
  membership.orders.sub_product_name,
  shownDay(membership.start_date, language),
  shownDay(membership.end_date, language),
  membership.orderId,
  membership.external_membership_id,
];

/** The search compares dates as the client's tables show them, such as "03 ott 2026". */
const dayFormats: Record<Language, Intl.DateTimeFormat> = {
  it: new Intl.DateTimeFormat('it-IT', DAY),
  en: new Intl.DateTimeFormat('en-GB', DAY),
};

/**
 * The first ten characters are the day, so "2026-10-03 18:30:00" is shown as "03 ott 2026" in
 * Italian. The text must start with a valid day, because `format` throws a RangeError for an
 * invalid date.
 */
const shownDay = (day: string, language: Language): string =>
  dayFormats[language].format(new Date(day.slice(0, 10)));
