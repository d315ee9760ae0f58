import type { OrganizationProvider, PersonalProvider, ProviderProfile } from '../../../contract/store';
import type { Fields } from '../../ui/forms/editing';

/**
 * Values of the seller wizard, '' where a field is empty. Only the fields of the chosen type, person or organization,
 * are sent; the others keep their values.
 */
export interface SellerValues extends ProviderProfile, PersonalProvider, OrganizationProvider {
  /** For an organization, `hasAuthority` or `isRepresentative` has to be true. */
  hasAuthority: boolean;
  isRepresentative: boolean;
  /** Title for the type that is not chosen (person or organization), restored when the user switches back. */
  otherTitle: string;
  /**
   * Country code of the VAT number, or 'OTHER' for countries whose numbers have no such prefix. `org_vat` excludes the
   * prefix.
   */
  vat_country_code: string;
  /** Storage key and file name of a newly uploaded scan of the identity document. */
  filekey: string;
  filename: string;
}

/** Form controls of all steps: `fields().firstname` is a signal for `[(vnControl)]`. */
export type SellerFields = Fields<SellerValues>;

/** Prefix of the address and IBAN fields: `org_` for an organization, none for a person. */
export type AddressPrefix = '' | 'org_';
/** Prefix of the name and birth fields: `rep_` for the representative of an organization, none for a person. */
export type PersonPrefix = '' | 'rep_';
