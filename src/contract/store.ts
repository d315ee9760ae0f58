import type { Bit, Language } from './basics';

/** Whether the sellers' brand lets this one sell. */
export type ProviderStatus = 'PENDING' | 'APPROVED' | 'REJECTED';
export type ProviderType = 'PERSONAL' | 'ORGANIZATION';
export type DocumentType = 'IDENTITY_CARD' | 'DRIVING_LICENCE' | 'PASSPORT';
export type OrganizationType = 'COMPANY' | 'ASSOCIATION' | 'FOUNDATION';

/** Somebody who sells, as lists tell it. */
export interface ListedProvider {
  id: number;
  title: string;
  profile_picture: string;
  status: ProviderStatus;
}

/** As it was chosen: the code, and the English name. */
interface CountryEntry {
  name: string;
  code: string;
}

/** What every seller tells. Countries are English names; days are written "2026-12-31". */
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
  /** Two letters, as everywhere. */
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
  /** There is a scan of that document. */
  id_url: string;
  iban: string;
}

export interface OrganizationProvider {
  org_type: OrganizationType | '';
  org_mail: string;
  org_phone: string;
  /** With the code of its country in front, where it has one. */
  org_vat: string;
  org_fiscal_code: string;
  org_street: string;
  org_house_no: string;
  org_city: string;
  org_postal_code: string;
  org_province: string;
  org_country: string;
  org_country_code: string;
  /** Who represents it. */
  rep_firstname: string;
  rep_surname: string;
  rep_birth_date: string;
  rep_birth_city: string;
  rep_birth_province: string;
  rep_birth_country: string;
  rep_nationality: string;
  rep_fiscal_code: string;
  org_iban: string;
  /** "0000000" for none. */
  org_invoice_sdi: string;
  /** "NA" for none. */
  org_invoice_pec: string;
}

/** Of the fields, a stored one holds those of its type. */
export interface ServiceProvider
  extends ProviderProfile, Partial<PersonalProvider>, Partial<OrganizationProvider> {
  id: number;
  status: ProviderStatus;
}

/** As it is sent. */
export interface ProviderData
  extends ProviderProfile, Partial<PersonalProvider>, Partial<OrganizationProvider> {
  id?: number;
  /** The code that was put in front of the VAT number. */
  vat_country_code?: string;
  countryObj?: CountryEntry;
  orgCountryObj?: CountryEntry;
  /** Where a scan lies that was uploaded just now, and what it is called. */
  filekey?: string;
  filename?: string;
}

/** Goes with what was saved, for the user to read. */
export interface ProviderSaved {
  info: string;
}

export interface StoreCategory {
  id: number;
  name: string;
  /** In percent, where one is charged. */
  marketing_fee?: number;
}

/** Hundredths of a euro. */
export interface StoreShippingCost {
  minimum_cost: number;
  cost_per_m3: number;
  cost_per_kg: number;
}

export type PublicationStatus = 'PUBLISHED' | 'UNPUBLISHED';

export interface ProductText {
  title: string;
  summary?: string;
  description?: string;
  variant?: string;
  technical_features?: string;
  ingredients?: string;
  place_of_production?: string;
  ingredient_origin?: string;
  allergens?: string;
}

/** What a seller offers: a course, an event, a membership and so on, or a product of the food shop. */
export interface ConfigurableProduct {
  id: number;
  provider_id: number | null;
  /** The box in which it is sold. */
  context_id: number;
  context_name: string;
  real_context_name: string;
  context_image: string | null;
  image: string | null;
  category_id: number;
  default_language: Language;
  status: PublicationStatus;
  allow_any_caps: 0 | 1;
  /** In percent. */
  marketing_fee: number;
  text: { languages: Language[] } & Partial<Record<Language, ProductText>>;
}

/** One text for each language that it is written in. */
export type TextByLanguage = Partial<Record<Language, string>>;

/** What is sent of anything that is offered. */
interface OfferFields {
  default_language: Language;
  title: TextByLanguage;
  summary: TextByLanguage;
  category_id: number;
  provider_id?: number;
  context_id: number;
}

export interface CourseForm {
  product: OfferFields & { description: TextByLanguage };
  /** Whether it gets contexts of its own. */
  acceptedRule: 'yes' | 'no';
}

/** Of the food shop. */
export interface ProductForm {
  product: OfferFields &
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

/** Another picture, and nothing else. */
export interface ProductPictureForm {
  product: Record<'cover_image' | 'image', string>;
}

export const weightUnits = ['g', 'kg', 'hg', 'l', 'cl'] as const;
export type WeightUnit = (typeof weightUnits)[number];

/** A product as it can be bought: its size, what that costs, and how many there are. */
export interface SimpleProduct {
  entity: {
    id: number;
    /** The product that it belongs to. */
    configurable_id: number;
    /** Those who buy it. */
    group_id: number;
    status: PublicationStatus;
    hide_total_seats: string;
  };
  text: { languages: Language[]; configurable_title: string } & Partial<
    Record<Language, { title: string; description?: string }>
  >;
  /** Whatever else stands in it is sent back as it came. */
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
    /** Pieces in a week. */
    total_qty: number;
    /** Centimetres and kilograms. */
    dimension: Record<'length' | 'width' | 'height' | 'package_weight', number>;
    /** The whole record when it changes. */
    price: number | SimpleProduct['price'];
    currency: string;
    /** Hundredths of a euro. */
    marketing_fee: number;
    logistics_fee: number;
    configurable_id: number;
    cluster: '4';
    /** "NEW" makes one, with the name. */
    group_id: number | 'NEW';
    group_name?: string;
    hide_total_seats?: string;
    max_storage_duration?: number;
  };
}

export interface Membership {
  member_id: number;
  first_name: string;
  last_name: string;
  email: string;
  /** In a register elsewhere. */
  external_membership_id: string;
  start_date: string;
  end_date: string;
  orderId: number;
  orders: {
    id: number;
    readable_code: string;
    product_name: string;
    sub_product_name: string;
    paid_on: string;
  };
}

/** Somebody has enrolled, alone or with others. */
export interface CourseSubscription {
  orderCreatedOn: string;
  customerName: string;
  attendees: { attendeeName: string; readable_code: string }[];
  courseTitle: string;
  sessionTitle: string;
  orderCode: string;
}

/** Whether the people of a group may create and edit what the place offers. */
export interface ProductSetting {
  groupId: number;
  groupName: string;
  placeId: number;
  /** "0" are the administrators, who always may. */
  category: string;
  isEnabled: Bit;
}
