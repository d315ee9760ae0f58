import type { ProviderType } from '../../../contract/store';
import type { AddressPrefix, PersonPrefix, SellerFields, SellerValues } from './seller-values';

type Word = keyof SellerValues;

const profile: readonly Word[] = ['title', 'profile_picture', 'description'];
const names = (of: PersonPrefix) => [`${of}firstname`, `${of}surname`, `${of}nationality`] as const;
const address = (of: AddressPrefix) =>
  [`${of}street`, `${of}house_no`, `${of}postal_code`, `${of}province`, `${of}country`] as const;
const birth = (of: PersonPrefix) =>
  [`${of}birth_country`, `${of}birth_date`, `${of}birth_city`, `${of}birth_province`] as const;

/**
 * Required fields of each step of the seller wizard, starting with step 2. An inner array lists alternatives, of which
 * one is enough.
 */
const requiredFields: Record<ProviderType, readonly (readonly (Word | readonly Word[])[])[]> = {
  PERSONAL: [
    profile,
    names(''),
    address(''),
    [...birth(''), 'fiscal_code'],
    ['id_type', 'id_number', 'id_url', 'iban'],
  ],
  ORGANIZATION: [
    profile,
    ['org_type', 'org_mail', 'org_phone', ['org_vat', 'org_fiscal_code']],
    address('org_'),
    [...names('rep_'), ...birth('rep_')],
    ['org_iban'],
  ],
};

/**
 * Whether a step of the seller wizard, counted from 1, has empty fields that the seller needs before publishing courses
 * or products.
 */
export function hasGaps(fields: SellerFields, step: number): boolean {
  const required = (requiredFields[fields.type()] ?? requiredFields.ORGANIZATION)[step - 2] ?? [];
  return required.some(
    (alternatives) => ![alternatives].flat().some((word) => String(fields[word]()).trim()),
  );
}

/** Whether the user still has to confirm their authority to act for the organization. */
export const lacksAuthority = ({ type, hasAuthority, isRepresentative }: SellerFields): boolean =>
  type() === 'ORGANIZATION' && !hasAuthority() && !isRepresentative();
