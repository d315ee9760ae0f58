/*
 * Generates the membership registrations of two clubs, with up to seven yearly renewals for each
 * person. `membershipsOf` first settles what stays the same for a person over the years, then
 * walks from the oldest year to the present one and emits a record for each membership held. Box
 * and title come from the offer through `soldAs`. The order from old to new matters, because
 * `firstMemberships` cuts the list from the front.
 */
import type { Membership } from '../../../../src/contract/store';
import { dateOf } from '../../../data/days';
import { many, pickAt } from '../../../data/many';
import type { Person } from '../../people/data';
import { emailAt, names, surnames } from '../../people/first-data/crowd';
import { firstPeople } from '../../people/first-data/people';
import { yearsLater } from '../../training/years-later';
import type { Registration } from '../registrations';
import { soldAs } from './offers';

interface Club {
  offerId: number;
  /** Types of membership. Members always renew the same type. */
  items: readonly string[];
  people: readonly Pick<Person, 'name' | 'surname' | 'email'>[];
  /** First id of the club's members and orders. */
  firstId: number;
}

const clubs = (): Club[] => [
  {
    offerId: 7001,
    items: ['Sabato al banco', 'Tutti i giorni', 'R&D, chiavi comprese'],
    people: firstPeople().slice(0, 30),
    firstId: 61_000,
  },
  {
    offerId: 7101,
    items: ['Ordinaria', 'Studenti, sconto 50%', 'Formula a+b', 'Ordinaria', 'Ufficio R&D', 'Sostenitori'],
    people: many(522, (pick) => {
      const person = { name: pick(names).name, surname: pick(surnames) };
      return { ...person, email: emailAt('posta', person) };
    }),
    firstId: 63_000,
  },
];

/** Limit for each school. The newest memberships are kept. */
const MOST_PER_SCHOOL = 2000;

/**
 * The cut only works on lists that run from old to new. The 522 people of the second club have
 * 2034 memberships, so its 34 oldest are dropped.
 */
export const firstMemberships = () => clubs().flatMap((club) => membershipsOf(club).slice(-MOST_PER_SCHOOL));

/**
 * Most members renew every year, and some have left. Of every ten people, the first four are on one order. Newer orders
 * have higher ids.
 */
function membershipsOf({ offerId, items, people, firstId }: Club): Registration<Membership>[] {
  const { boxId, title } = soldAs(offerId);
  const members = people.map(({ name, surname, email }, index) => {
    // Rounds the first four of each ten down to the first of them: index 13 gives buyer 10, while
    // index 17 stays 17. Type, date and order id all derive from `buyer`, so people on one order
    // share them.
    const buyer = index % 10 < 4 ? index - (index % 10) : index;
    return {
      years: 1 + (index % 7),
      hasLeft: index % 11 === 3,
      buyer,
      item: pickAt(buyer)(items),
      person: {
        member_id: firstId + index,
        first_name: name,
        last_name: surname,
        email,
        external_membership_id: index % 9 === 4 ? '' : `KS-${firstId / 10 + index}`,
      },
    };
  });
  // Someone who has left lacks only the present year. With `years` 1 that leaves nothing: index 14
  // gets no membership at all.
  return [6, 5, 4, 3, 2, 1, 0].flatMap((yearsAgo) =>
    members
      .filter(({ years, hasLeft }) => yearsAgo < years && !(hasLeft && yearsAgo === 0))
      .map(({ buyer, item, person }) => {
        // Each year has its own block of `people.length` ids, so years can't overlap. With 522
        // people, buyer 10 has order 63010 six years ago and 66142 this year.
        const id = firstId + (6 - yearsAgo) * people.length + buyer;
        // Dates run from 360 days ago for buyer 0 to 41 days ago for buyer 521 of 522. This is
        // less than a year, so present memberships haven't expired, and later buyers have both
        // later dates and higher ids.
        const day = yearsLater(dateOf(`-${360 - Math.floor((320 * buyer) / people.length)}`), -yearsAgo);
        return {
          boxId,
          entry: {
            ...person,
            start_date: day,
            end_date: yearsLater(day, 1),
            orderId: id,
            orders: {
              id,
              readable_code: `T-${id}`,
              product_name: title,
              sub_product_name: item,
              paid_on: day,
            },
          },
        };
      }),
  );
}
