/*
 * Assigns a translation key to the fields of the seller form, or `false` where a field gets no
 * label. Labels that a person shares with an organization or its representative are written once
 * and copied under the prefixes `org_` and `rep_`. The groups of fields at the end go into the
 * merge when a seller is saved.
 */
import type { FieldLabels } from '../../core/field-labels';
import type { SellerValues } from './seller-values';

/**
 * Includes the IBAN, because it follows the same prefixes: `iban` for a person, `org_iban` for an
 * organization.
 */
const address = {
  street: 'INSIDE_PAGE.ORGANIZATIONS.ADD_INVOICE_DETAIL_PANEL.STREET',
  house_no: 'PHRASE.LABEL_24',
  city: 'INSIDE_PAGE.ORGANIZATIONS.ADD_INVOICE_DETAIL_PANEL.CITY_NAME',
  postal_code: 'INSIDE_PAGE.ORGANIZATIONS.ADD_INVOICE_DETAIL_PANEL.POSTAL_CODE',
  province: 'INSIDE_PAGE.ORGANIZATIONS.ADD_INVOICE_DETAIL_PANEL.STATE_or_PROVINCE',
  country: 'INSIDE_PAGE.ORGANIZATIONS.ADD_INVOICE_DETAIL_PANEL.COUNTRY',
  country_code: false,
  iban: 'MISC.IBAN',
} as const;

const person = {
  firstname: 'NOUNS.NAME',
  surname: 'NOUNS.SURNAME',
  nationality: 'NOUNS.NATIONALITY',
  birth_date: 'INSIDE_PAGE.PROFILE.PROFILE_DET.BIRTHDATE',
  birth_city: 'PHRASE.LABEL_27',
  birth_province: 'INSIDE_PAGE.ORGANIZATIONS.ADD_INVOICE_DETAIL_PANEL.STATE_or_PROVINCE',
  birth_country: 'PHRASE.LABEL_26',
  fiscal_code: 'INSIDE_PAGE.PROFILE.PROFILE_DET.FISCAL_CODE',
} as const;

function withPrefix<Prefix extends string, Labels extends object>(prefix: Prefix, labels: Labels) {
  // Repeats the renaming for the type checker, since `Object.fromEntries` loses the names. With
  // 'org_', `street` becomes `org_street` and keeps its label.
  type Prefixed = { [Name in keyof Labels & string as `${Prefix}${Name}`]: Labels[Name] };
  return Object.fromEntries(
    Object.entries(labels).map(([name, label]) => [prefix + name, label]),
  ) as Prefixed;
}

/**
 * `org_fiscal_code` needs its own entry: `fiscal_code` is part of `person`, which is copied under
 * `rep_` but not under `org_`.
 */
export const sellerLabels: FieldLabels<SellerValues> = {
  ...person,
  ...address,
  ...withPrefix('org_', address),
  ...withPrefix('rep_', person),
  type: 'PHRASE.LABEL_11',
  title: 'PHRASE.LABEL_20',
  otherTitle: false,
  profile_picture: { label: 'NOUNS.IMAGE', isPicture: true },
  website: 'MISC.WEBSITE',
  description: 'NOUNS.DESCRIPTION',
  id_type: 'PHRASE.LABEL_33',
  id_number: 'PHRASE.LABEL_34',
  id_url: false,
  filekey: false,
  filename: 'NOUNS.FILENAME',
  org_type: 'MISC.ORGANIZATION_TYPE',
  org_mail: 'INSIDE_PAGE.APP_PEOPLE.CREATE_PANEL.EMAIL',
  org_phone: 'INSIDE_PAGE.PROFILE.PROFILE_DET.PHONE',
  org_vat: 'INSIDE_PAGE.PROFILE.PROFILE_DET.VAT',
  vat_country_code: 'MISC.VAT_COUNTRY',
  org_fiscal_code: 'INSIDE_PAGE.PROFILE.PROFILE_DET.FISCAL_CODE',
  org_invoice_sdi: 'INSIDE_PAGE.PROFILE.PROFILE_DET.SDI',
  org_invoice_pec: 'INSIDE_PAGE.PROFILE.PROFILE_DET.PEC',
  hasAuthority: false,
  isRepresentative: false,
};

/** Fields that only make sense together. */
export const sellerUnits: readonly (readonly (keyof SellerValues)[])[] = [
  ['country', 'country_code'],
  ['org_country', 'org_country_code'],
  ['vat_country_code', 'org_vat'],
  ['id_url', 'filekey', 'filename'],
];
