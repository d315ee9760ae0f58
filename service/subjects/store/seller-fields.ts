/*
 * Turns the untyped data of a request into the profile of a seller. The type chooses which list of
 * names is read, and each named field is stored as trimmed text, with days of birth checked in
 * addition. The result is a complete profile and not a patch: a field that wasn't sent becomes an
 * empty text.
 */
import type { OrganizationProvider, PersonalProvider } from '../../../src/contract/store';
import { required } from '../../requests/fields';
import { refuse } from '../../requests/refusal';
import type { StoredSeller } from './data';

type Given = Readonly<Record<string, unknown>>;

/**
 * Works as a filter as well: a key of the request that isn't listed here never reaches the profile
 * of a personal seller.
 */
const personal: readonly (keyof PersonalProvider)[] = [
  'firstname',
  'surname',
  'nationality',
  'street',
  'house_no',
  'city',
  'postal_code',
  'province',
  'country',
  'country_code',
  'birth_date',
  'birth_city',
  'birth_province',
  'birth_country',
  'fiscal_code',
  'id_type',
  'id_number',
  'iban',
];

const organizational: readonly (keyof OrganizationProvider)[] = [
  'org_type',
  'org_mail',
  'org_phone',
  'org_vat',
  'org_fiscal_code',
  'org_street',
  'org_house_no',
  'org_city',
  'org_postal_code',
  'org_province',
  'org_country',
  'org_country_code',
  'rep_firstname',
  'rep_surname',
  'rep_birth_date',
  'rep_birth_city',
  'rep_birth_province',
  'rep_birth_country',
  'rep_nationality',
  'rep_fiscal_code',
  'org_iban',
  'org_invoice_sdi',
  'org_invoice_pec',
];

/** Only the title is required. All other fields can be added later. */
export function givenProfile(given: Given): StoredSeller['profile'] {
  // The type is checked first, because without it there is no telling which fields to read.
  const type =
    given.type === 'PERSONAL' || given.type === 'ORGANIZATION'
      ? given.type
      : refuse(
          "Scegli se vendi come persona o per un'organizzazione.",
          'Choose whether you sell as a person or for an organization.',
        );
  // Fields of the other type are dropped, even if they were sent. The ending `birth_date` matches
  // both `birth_date` and `rep_birth_date`, so both lists get the check of the day.
  const names = type === 'PERSONAL' ? personal : organizational;
  return {
    type,
    title: required(given.title, 'Inserisci un nome.', 'Enter a name.'),
    profile_picture: textOf(given.profile_picture),
    website: textOf(given.website),
    description: textOf(given.description),
    ...Object.fromEntries(
      names.map((name) => [name, name.endsWith('birth_date') ? dayIn(given[name]) : textOf(given[name])]),
    ),
  };
}

const textOf = (value: unknown): string => String(value ?? '').trim();

/** Accepts a day, or midnight in UTC. Any other time could fall on another day in another time zone. */
function dayIn(value: unknown): string {
  // "1980-05-04T00:00:00.000Z" is cut to "1980-05-04". With "T22:00:00.000Z" nothing is cut, and
  // the pattern below refuses it.
  const day = textOf(value).replace(/T00:00:00\.000Z$/, '');
  // An empty day is accepted, since it can be added later. The pattern checks the form only, and
  // `Date.parse` then rejects a day such as "2026-13-01".
  return !day || (/^\d{4}-\d\d-\d\d$/.test(day) && !Number.isNaN(Date.parse(day)))
    ? day
    : refuse('La data di nascita non è valida.', 'The date of birth is not valid.');
}
