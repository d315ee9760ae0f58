import {
  mdiAccountGroupOutline,
  mdiAccountOutline,
  mdiDomain,
  mdiOfficeBuildingOutline,
  mdiSprout,
} from '@mdi/js';

import type { Plan } from '../../../../src/contract/billing';

const GIGABYTE = 1024 ** 3;

const picture = (path: string): string =>
  `data:image/svg+xml,${encodeURIComponent(
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 24 24"><path fill="#26a69a" d="${path}"/></svg>`,
  )}`;

const icon = (path: string): string => `<img src="${picture(path)}" width="24" height="24" alt="">`;

/** An icon with a script that empties the page. It shows whether the client sanitises icons. */
const harmfulIcon = icon(mdiAccountGroupOutline).replace('<img', '<img onload="document.body.remove()"');

/** Prices and limits of a plan, with sizes in gigabytes. Without `yearly` it can only be paid by the month. */
interface Offer {
  id: number;
  title: string;
  icon: string;
  monthly: string;
  yearly?: string;
  trial?: number;
  members: [total: number, perOxel: number];
  guests: number;
  space: [total: number, perOxel: number];
  assistance: [name: string, description: string];
}

const byMail: Offer['assistance'] = ['E-mail', 'Rispondiamo entro due giorni lavorativi.'];
const byPhone: Offer['assistance'] = ['Telefono', 'Dal lunedì al venerdì, dalle 9 alle 18.'];

const free: Omit<Offer, 'id'> = {
  title: 'Base',
  icon: icon(mdiSprout),
  monthly: '0',
  yearly: '0',
  members: [10, 5],
  guests: 20,
  space: [2, 1],
  assistance: ['Guida in linea', ''],
};

/** Id of the free plan, which new organizations start with. */
export const BASE = 301;
/** Id of the plan of all organizations in the seed data. Its limits are those of people without an organization. */
export const STUDIO = 304;

const offers: Record<string, Offer[]> = {
  vontrel: [
    { ...free, id: 101 },
    {
      id: 102,
      title: 'Più',
      icon: icon(mdiAccountOutline),
      monthly: '3.99',
      yearly: '39.90',
      members: [20, 10],
      guests: 50,
      space: [10, 5],
      assistance: byMail,
    },
  ],
  kestrano: [
    {
      id: 201,
      title: 'Scuola',
      icon: icon(mdiAccountGroupOutline),
      monthly: '29.90',
      trial: 14,
      members: [200, 100],
      guests: 1000,
      space: [50, 10],
      assistance: byPhone,
    },
  ],
  pallido: [
    { ...free, id: BASE },
    {
      id: 302,
      title: 'Solo',
      icon: icon(mdiAccountOutline),
      monthly: '4.90',
      yearly: '49',
      members: [20, 10],
      guests: 50,
      space: [5, 2.5],
      assistance: byMail,
    },
    {
      id: 303,
      title: 'Squadra',
      icon: harmfulIcon,
      monthly: '19.99',
      yearly: '199.90',
      trial: 30,
      members: [50, 25],
      guests: 200,
      space: [10, 5],
      assistance: byMail,
    },
    {
      id: STUDIO,
      title: 'Studio',
      icon: icon(mdiOfficeBuildingOutline),
      monthly: '49.95',
      yearly: '499.50',
      members: [100, 50],
      guests: 1000,
      space: [20, 5],
      assistance: byPhone,
    },
    {
      id: 305,
      title: 'Impresa',
      icon: icon(mdiDomain),
      monthly: '',
      yearly: '',
      members: [5000, 1000],
      guests: 20_000,
      space: [1000, 100],
      assistance: ['Dedicata', 'Una persona che conosce la vostra azienda, a ogni ora.'],
    },
  ],
  frandoli: [],
};

/** A plan that organizations can order. `type` is the short name of the cluster that offers it. */
export type StoredPlan = Omit<Plan, 'is_active'>;

/** Monthly and yearly payment are separate plans, each with an id of its own. */
const periods = [
  { plan_duration: 'MONTHLY', price: 'monthly', idsFrom: 0 },
  { plan_duration: 'YEARLY', price: 'yearly', idsFrom: 50 },
] as const;

const planOf = (
  cluster: string,
  offer: Offer,
  { plan_duration, price, idsFrom }: (typeof periods)[number],
): StoredPlan => ({
  id: idsFrom + offer.id,
  type: cluster,
  plan_title: offer.title,
  plan_short_name: offer.title === free.title ? 'FREE' : offer.title.toUpperCase(),
  plan_icon: offer.icon,
  plan_cost: offer[price] ?? '',
  plan_cost_currency: 'EUR',
  plan_duration,
  trial_duration: offer.trial ?? 0,
  allowed_global_members: offer.members[0],
  allowed_place_members: offer.members[1],
  allowed_global_guests: offer.guests,
  allowed_global_spaces: offer.space[0] * GIGABYTE,
  allowed_place_spaces: offer.space[1] * GIGABYTE,
  allowed_global_spaces_unit: '',
  allowed_place_spaces_unit: '',
  assistance_name: offer.assistance[0],
  assistance_description: offer.assistance[1],
});

export const plans: readonly StoredPlan[] = Object.entries(offers).flatMap(([cluster, some]) =>
  periods.flatMap((period) =>
    some.filter((offer) => offer[period.price] !== undefined).map((offer) => planOf(cluster, offer, period)),
  ),
);
