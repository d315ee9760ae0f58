import type {
  OrganizationProvider,
  PersonalProvider,
  ProviderData,
  ProviderProfile,
  ServiceProvider,
} from '../../../contract/store';
import { applyDefaults } from '../../session/with-defaults';
import { isEUCountry, vatNumber } from '../../ui/forms/vat-number';
import { readBirthDay } from './birth-days';
import type { SellerValues } from './seller-values';

/** Placeholders that the service stores for an organization without an SDI code or certified email address (PEC). */
const NO_SDI = '0000000';
const NO_PEC = 'NA';

const profile: ProviderProfile = {
  type: 'PERSONAL',
  title: '',
  profile_picture: '',
  website: '',
  description: '',
};

const person: PersonalProvider = {
  firstname: '',
  surname: '',
  nationality: '',
  street: '',
  house_no: '',
  city: '',
  postal_code: '',
  province: '',
  country: '',
  country_code: '',
  birth_date: '',
  birth_city: '',
  birth_province: '',
  birth_country: '',
  fiscal_code: '',
  id_type: '',
  id_number: '',
  id_url: '',
  iban: '',
};

const organization: OrganizationProvider = {
  org_type: '',
  org_mail: '',
  org_phone: '',
  org_vat: '',
  org_fiscal_code: '',
  org_street: '',
  org_house_no: '',
  org_city: '',
  org_postal_code: '',
  org_province: '',
  org_country: '',
  org_country_code: '',
  rep_firstname: '',
  rep_surname: '',
  rep_birth_date: '',
  rep_birth_city: '',
  rep_birth_province: '',
  rep_birth_country: '',
  rep_nationality: '',
  rep_fiscal_code: '',
  org_iban: '',
  org_invoice_sdi: '',
  org_invoice_pec: '',
};

/** Returns the values for a new seller: a person, with the user's own name as `title`. */
export const newSeller = (title: string): SellerValues => ({
  ...profile,
  ...person,
  ...organization,
  title,
  hasAuthority: false,
  isRepresentative: false,
  otherTitle: '',
  vat_country_code: 'IT',
  filekey: '',
  filename: '',
});

/** Converts a stored seller into form values. */
export function readSeller(seller: Partial<ProviderData>): SellerValues {
  const stored = filledFrom({ ...profile, ...person, ...organization }, seller);
  const { org_vat = '', org_invoice_sdi = '', org_invoice_pec = '' } = stored;
  const code = org_vat.slice(0, 2);
  const isPrefixed = isEUCountry(code);
  return {
    ...newSeller(''),
    ...stored,
    birth_date: readBirthDay(stored.birth_date),
    rep_birth_date: readBirthDay(stored.rep_birth_date),
    // The user's authority was already confirmed when the organization was created, so don't ask for it again.
    hasAuthority: true,
    vat_country_code: isPrefixed ? code || 'IT' : 'OTHER',
    org_vat: isPrefixed ? org_vat.slice(2) : org_vat,
    org_invoice_sdi: org_invoice_sdi === NO_SDI ? '' : org_invoice_sdi,
    org_invoice_pec: org_invoice_pec === NO_PEC ? '' : org_invoice_pec,
  };
}

/**
 * Converts form values into the record to send: that of a person or of an organization, without the fields of the
 * other.
 */
export function writeSeller(values: SellerValues): ProviderData {
  return values.type === 'PERSONAL' ? writePerson(values) : writeOrganization(values);
}

/**
 * Leaves out empty fields that the service hasn't sent for the `stored` seller: they may have a value there that an empty
 * text, or the placeholder for it, would replace.
 */
export function withoutUnknown(data: ProviderData, stored: ServiceProvider): ProviderData {
  const empty = writeSeller({ ...newSeller(''), type: data.type });
  const names = Object.keys(data) as (keyof ServiceProvider)[];
  const isKnown = (name: keyof ServiceProvider) => data[name] !== empty[name] || stored[name] !== undefined;
  return Object.fromEntries(
    names.filter(isKnown).map((name) => [name, data[name]]),
  ) as unknown as ProviderData;
}

function writePerson(values: SellerValues): ProviderData {
  const { country: name, country_code: code, filekey, filename } = values;
  return {
    ...filledFrom({ ...profile, ...person }, values),
    ...(code && { countryObj: { name, code } }),
    // Also send the storage key of a newly uploaded identity document, since its URL in `id_url` expires.
    ...(filekey && { filekey, filename }),
  };
}

function writeOrganization(values: SellerValues): ProviderData {
  const {
    org_country: name,
    org_country_code: code,
    vat_country_code,
    org_invoice_sdi,
    org_invoice_pec,
  } = values;
  const org_vat = vatNumber(vat_country_code, values.org_vat);
  return {
    ...filledFrom({ ...profile, ...organization }, values),
    org_vat,
    ...(org_vat && isEUCountry(vat_country_code) && { vat_country_code }),
    org_invoice_sdi: org_invoice_sdi.trim() || NO_SDI,
    org_invoice_pec: org_invoice_pec.trim() || NO_PEC,
    ...(code && { orgCountryObj: { name, code } }),
  };
}

/** Returns the fields of `empty`, with values from `known` where they exist. All are texts. */
function filledFrom<Record extends object>(empty: Record, known: Partial<Record>): Record {
  const names = Object.keys(empty) as (keyof Record)[];
  return Object.fromEntries(
    names.map((name) => [name, applyDefaults<unknown>(known[name], empty[name])]),
  ) as Record;
}
