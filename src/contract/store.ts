import type { Bit, Language } from './basics';

/** Whether the brand has approved a seller. */
export type ProviderStatus = 'PENDING' | 'APPROVED' | 'REJECTED';
export type ProviderType = 'PERSONAL' | 'ORGANIZATION';
export type DocumentType = 'IDENTITY_CARD' | 'DRIVING_LICENCE' | 'PASSPORT';
export type OrganizationType = 'COMPANY' | 'ASSOCIATION' | 'FOUNDATION';

/** A seller in a list. */
export interface ListedProvider {
  id: number;
  title: string;
  profile_picture?: string;
  status: ProviderStatus;
}

/** A selected country: English name and code. */
interface CountryEntry {
  name: string;
  code: string;
}

/** Fields that all sellers have. */
export interface ProviderProfile {
  type: ProviderType;
  title: string;
  profile_picture: string;
  website: string;
  description: string;
}

export interface PersonalProvider {
  firstname: string;
  surname: string;
  nationality: string;
  street: string;
  house_no: string;
  city: string;
  postal_code: string;
  /** Two-letter code, as in all fields whose name ends in "province". */
  province: string;
  country: string;
  country_code: string;
  birth_date: string;
  birth_city: string;
  birth_province: string;
  birth_country: string;
  fiscal_code: string;
  id_type: DocumentType | '';
  id_number: string;
  /** URL of the scanned identity document. Empty without a scan. */
  id_url: string;
  iban: string;
}

export interface OrganizationProvider {
  org_type: OrganizationType | '';
  org_mail: string;
  org_phone: string;
  /** VAT number, starting with the country code if it has one. */
  org_vat: string;
  org_fiscal_code: string;
  org_street: string;
  org_house_no: string;
  org_city: string;
  org_postal_code: string;
  org_province: string;
  org_country: string;
  org_country_code: string;
  /** Fields starting with `rep_` describe the organization's legal representative. */
  rep_firstname: string;
  rep_surname: string;
  rep_birth_date: string;
  rep_birth_city: string;
  rep_birth_province: string;
  rep_birth_country: string;
  rep_nationality: string;
  rep_fiscal_code: string;
  org_iban: string;
  /** Recipient code for electronic invoices. "0000000" if there is none. */
  org_invoice_sdi: string;
  /** Certified e-mail address for invoices. "NA" if there is none. */
  org_invoice_pec: string;
}

/**
 * A stored seller. Depending on `type`, it has the personal or the organization fields, but not those that nobody has
 * filled in yet. Countries are English names, days are written as "2026-12-31".
 */
export interface ServiceProvider
  extends Partial<ProviderProfile>, Partial<PersonalProvider>, Partial<OrganizationProvider> {
  id: number;
  type: ProviderType;
  title: string;
}

/**
 * Request body that creates or updates a seller. Days of birth are sent as midnight in UTC, "1981-03-29T00:00:00.000Z". A new
 * seller has no empty fields.
 */
export interface ProviderData
  extends ProviderProfile, Partial<PersonalProvider>, Partial<OrganizationProvider> {
  id?: number;
  /** The country code that `org_vat` starts with. */
  vat_country_code?: string;
  countryObj?: CountryEntry;
  orgCountryObj?: CountryEntry;
  /** Storage key and name of a newly uploaded scan of the identity document. */
  filekey?: string;
  filename?: string;
}

/** Response to saving a seller. `info` is a message for the user. */
export interface ProviderSaved {
  info: string;
}

export interface StoreCategory {
  id: number;
  name: string;
  /** Percent. Absent if no fee is charged. */
  marketing_fee?: number;
}

/** Prices in euro cents. */
export interface StoreShippingCost {
  minimum_cost: number;
  cost_per_m3: number;
  cost_per_kg: number;
}

export type PublicationStatus = 'PUBLISHED' | 'UNPUBLISHED';

export interface ProductText {
  title: string;
  /** Part of requests, but not of every response. */
  summary?: string;
  description?: string;
  variant?: string;
  technical_features?: string;
  ingredients?: string;
  place_of_production?: string;
  ingredient_origin?: string;
  allergens?: string;
}

/**
 * A product that a box sells: a course, an event, a membership, or food. Buyers choose one of its variants, each a
 * `SimpleProduct`.
 */
export interface ConfigurableProduct {
  id: number;
  /** Absent if the product has no seller. */
  provider_id?: number;
  /** Id of the box that sells the product. */
  context_id: number;
  context_name?: string;
  real_context_name?: string;
  context_image?: string;
  image?: string;
  category_id: number;
  default_language: Language;
  status: PublicationStatus;
  allow_any_caps: 0 | 1;
  /** Percent. */
  marketing_fee: number;
  text: { languages: Language[] } & Partial<Record<Language, ProductText>>;
}

/** A text in each of the languages that it was written in. */
export type TextByLanguage = Partial<Record<Language, string>>;

/** Fields that `CourseForm` and `ProductForm` have in common. */
interface ProductFields {
  default_language: Language;
  title: TextByLanguage;
  /** Absent in a change by somebody who doesn't know the summary. It then stays as it is. */
  summary?: TextByLanguage;
  category_id: number;
  provider_id?: number;
  context_id: number;
}

export interface CourseForm {
  product: ProductFields & { description: TextByLanguage };
  /** "yes" creates a new context that sells the course. "no" sells it in the box `context_id` itself. */
  acceptedRule: 'yes' | 'no';
}

/** Request body for a product of the food shop. */
export interface ProductForm {
  product: ProductFields &
    Record<
      | 'description'
      | 'variant'
      | 'technical_features'
      | 'ingredients'
      | 'place_of_production'
      | 'ingredient_origin'
      | 'allergens',
      TextByLanguage
    > & { id?: number; allow_any_caps: 0 | 1; cluster: '4' };
  acceptedRule: 'no';
}

/** Request body that changes only the pictures of a product. */
export interface ProductPictureForm {
  product: Record<'cover_image' | 'image', string>;
}

export const weightUnits = ['g', 'kg', 'hg', 'l', 'cl'] as const;
export type WeightUnit = (typeof weightUnits)[number];

/** A purchasable variant of a `ConfigurableProduct`, with size, price and quantity. */
export interface SimpleProduct {
  entity: {
    id: number;
    /** Id of the `ConfigurableProduct` that this variant belongs to. */
    configurable_id: number;
    /** Id of the group that buyers are added to. */
    group_id: number;
    status: PublicationStatus;
    /** The client doesn't read it, and sends it back as it came. */
    hide_total_seats: string | boolean;
  };
  text: { languages: Language[]; configurable_title: string } & Partial<
    Record<Language, { title: string; description?: string }>
  >;
  /** `price` is in euros, not in cents. An update must send back all unknown fields unchanged. */
  price: { price: number; currency: string } & Record<string, unknown>;
  qty: { total_qty?: number };
  general?: Partial<
    Record<
      | 'package_weight'
      | 'width'
      | 'height'
      | 'length'
      | 'weight'
      | 'max_storage_duration'
      | 'logistics_fee'
      | 'marketing_fee',
      number
    > & { weight_unit: WeightUnit }
  >;
}

export interface SimpleProductForm {
  product: {
    title: TextByLanguage;
    description: TextByLanguage;
    weight: number;
    weight_unit: WeightUnit;
    /** Number of units that are available per week. */
    total_qty: number;
    /** Centimetres; `package_weight` in kilograms. */
    dimension: Record<'length' | 'width' | 'height' | 'package_weight', number>;
    /** Price in euros when creating a variant. An update sends the complete price record instead. */
    price: number | SimpleProduct['price'];
    currency: string;
    /** This fee and `logistics_fee` are in euro cents, whereas `ConfigurableProduct.marketing_fee` is a percentage. */
    marketing_fee: number;
    logistics_fee: number;
    configurable_id: number;
    cluster: '4';
    /** "NEW" creates a group named `group_name`. */
    group_id: number | 'NEW';
    group_name?: string;
    hide_total_seats?: string | boolean;
    max_storage_duration?: number;
  };
}

export interface Membership {
  member_id: number;
  first_name: string;
  last_name: string;
  email: string;
  /** Id of the member in an external register. */
  external_membership_id: string;
  start_date: string;
  end_date: string;
  /** Present in the list of an order's memberships. Others have it as `orders.id`. */
  orderId?: number;
  orders: {
    id: number;
    readable_code: string;
    product_name: string;
    sub_product_name: string;
    paid_on: string;
  };
}

/** An enrolment in a course, for one or several attendees. */
export interface CourseSubscription {
  orderCreatedOn: string;
  customerName: string;
  attendees: { attendeeName: string; readable_code: string }[];
  courseTitle: string;
  sessionTitle: string;
  orderCode: string;
}

/** Whether the members of a group may create and edit products in a box. */
export interface ProductSetting {
  groupId: number;
  groupName: string;
  placeId: number;
  /** Category of the group. "0": administrators, who always have this right. "1": members. "2": guests. */
  category: string;
  isEnabled: Bit;
}
