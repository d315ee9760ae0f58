import type { OrganizationProvider, PersonalProvider, ProviderProfile } from '../../../contract/store';
import type { Fields } from '../../ui/forms/editing';

/**
 * All that a seller can be asked for. What has no value yet is '', and what belongs to the other type is kept, but not
 * sent.
 */
export interface SellerWords extends ProviderProfile, PersonalProvider, OrganizationProvider {
  /** For an organization one of both has to be true. */
  hasAuthority: boolean;
  isRepresentative: boolean;
  /** What the seller would be called as the other type. */
  otherTitle: string;
  /** The code of the country that the VAT number is of, 'OTHER' where numbers don't begin with one. `org_vat` is without. */
  vat_country_code: string;
  /** A scan that was uploaded just now. */
  filekey: string;
  filename: string;
}

/** Handed to every step: `fields().firstname` is a signal for `[(vnControl)]`. */
export type SellerFields = Fields<SellerWords>;

/** An organization and its representative have the fields of a person, under names with these in front. */
export type AddressPrefix = '' | 'org_';
export type PersonPrefix = '' | 'rep_';
