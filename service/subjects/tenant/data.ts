/*
 * Holds the clusters and the stored organizations, and decides which organizations a person can
 * reach. Membership is the list of person ids in `people`: `organizationsOf` filters by it, and
 * `organizationFor` searches just that filtered list. Handlers that take an organization id from a
 * request go through `organizationFor`, so the lookup is also their access check.
 */
import type { Cluster, Organization } from '../../../src/contract/tenant';
import { brand } from '../../pictures/addresses';
import { Rows } from '../../data/rows';
import { refuse } from '../../requests/refusal';
import { STUDIO } from '../billing/first-data/plans';
import type { Person } from '../people/data';

export interface StoredOrganization extends Organization {
  readonly billing_email: string;
  /** Short name of its brand. */
  readonly cluster: Cluster['shortname'];
  /** Ids of people who may act for the organization. */
  readonly people: readonly number[];
  /**
   * Resolved with `planWithId` when the limits of the organization are needed.
   */
  readonly planId: number;
  /** Invoice details, such as company name and country. */
  readonly invoices: Readonly<Record<string, unknown>>;
}

export const clusters: readonly Cluster[] = [
  { id: 1, shortname: 'vontrel', title: 'Vontrel', image: brand('vontrel') },
  { id: 2, shortname: 'kestrano', title: 'Kestrano', image: brand('kestrano') },
  { id: 3, shortname: 'pallido', title: 'Pallido', image: brand('pallido') },
  { id: 4, shortname: 'frandoli', title: 'Frandoli', image: brand('frandoli') },
];

/**
 * Spread into each initial organization's invoice details, which add their own `invoice_name`.
 */
const inItaly = {
  client_type: 'COMPANY',
  billing_type: 'INVOICE',
  invoice_country: 'Italy',
  invoice_country_code: 'IT',
};

export const organizations = new Rows<StoredOrganization>(() => [
  {
    id: 21,
    name: 'ferri-legno',
    title: 'Ferri Legno S.r.l.',
    billing_email: 'amministrazione@ferrilegno.example',
    cluster: 'pallido',
    people: [1],
    planId: STUDIO,
    invoices: { ...inItaly, invoice_name: 'Ferri Legno S.r.l.' },
  },
  {
    id: 22,
    name: 'studio-moretti',
    title: 'Studio Moretti',
    billing_email: 'giulia@vontrel.example',
    cluster: 'pallido',
    people: [1, 7],
    planId: STUDIO,
    invoices: { ...inItaly, invoice_name: 'Studio Moretti' },
  },
]);

/**
 * Person 7 gets organization 22 alone, while person 1 gets both initial ones.
 */
export const organizationsOf = (person: Person): StoredOrganization[] =>
  organizations.all.filter(({ people }) => people.includes(person.id));

/**
 * Ids from a path arrive as text, so "21" is converted before comparing; text that isn't a number
 * becomes NaN and matches nothing. Someone outside the organization gets the same refusal as for
 * an unknown id.
 */
export const organizationFor = (user: Person, id: unknown): StoredOrganization =>
  organizationsOf(user).find((one) => one.id === Number(id)) ??
  refuse('Questa organizzazione non esiste.', "This organization doesn't exist.");
