import type {
  ConfigurableProduct,
  ProviderStatus,
  ServiceProvider,
  SimpleProduct,
} from '../../../src/contract/store';
import { Rows } from '../../data/rows';
import type { StoredDocument } from '../content/data';
import { firstProducts } from './first-data/food';
import { firstOffers } from './first-data/offers';
import { firstSellers } from './first-data/sellers';
import { firstItems } from './first-data/sizes';

/** A person or an organization that sells courses or food. */
export interface StoredSeller {
  readonly id: number;
  /** Ids of the people who act for the seller. */
  readonly people: readonly number[];
  readonly status: ProviderStatus;
  readonly profile: Omit<ServiceProvider, 'id' | 'id_url'>;
  /** Scan of the identity document, if the seller is a person. */
  readonly scan?: Omit<StoredDocument, 'id'>;
}

/** An offer as it is stored. `offerRecord` adds the name and picture of its box. */
export type StoredOffer = Readonly<
  Omit<ConfigurableProduct, 'context_name' | 'real_context_name' | 'context_image'>
>;

/** A size of a product, such as "5 kg", as it is stored. `itemRecord` adds the title of the product. */
export type StoredItem = Readonly<
  Omit<SimpleProduct, 'text'> & { text: Omit<SimpleProduct['text'], 'configurable_title'> }
>;

export const sellers = new Rows<StoredSeller>(firstSellers);

/** Newest first. */
export const offers = new Rows<StoredOffer>(() => [...firstProducts(), ...firstOffers()]);

export const items = new Rows<StoredItem>(firstItems);
