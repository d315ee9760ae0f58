import type { ProviderType } from '../../../contract/store';
import type { AddressPrefix, PersonPrefix, SellerFields, SellerWords } from './seller-words';

type Word = keyof SellerWords;

const profile: readonly Word[] = ['title', 'profile_picture', 'description'];
const names = (of: PersonPrefix) => [`${of}firstname`, `${of}surname`, `${of}nationality`] as const;
const address = (of: AddressPrefix) =>
  [`${of}street`, `${of}house_no`, `${of}postal_code`, `${of}province`, `${of}country`] as const;
const birth = (of: PersonPrefix) =>
  [`${of}birth_country`, `${of}birth_date`, `${of}birth_city`, `${of}birth_province`] as const;

/** What has to be told at each step, from the second one on. Of several words together, one is enough. */
const needed: Record<ProviderType, readonly (readonly (Word | readonly Word[])[])[]> = {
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
 * Whether a step, counted from 1, still lacks something before the seller may offer anything. The wizard tells it below
 * the step, since that may show several views.
 */
export function hasGaps(fields: SellerFields, step: number): boolean {
  const asked = needed[fields.type()][step - 2] ?? [];
  return asked.some((words) => ![words].flat().some((word) => String(fields[word]()).trim()));
}

/** Whoever sells for an organization has to say by what right. */
export const lacksAuthority = ({ type, hasAuthority, isRepresentative }: SellerFields): boolean =>
  type() === 'ORGANIZATION' && !hasAuthority() && !isRepresentative();
