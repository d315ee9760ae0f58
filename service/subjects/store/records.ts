/*
 * Builds the objects that the client receives from the stored sellers, offers and items. Names and
 * pictures of boxes and the titles of offers are looked up at this moment, so they follow later
 * changes.
 */
import type {
  ConfigurableProduct,
  ListedProvider,
  ServiceProvider,
  SimpleProduct,
} from '../../../src/contract/store';
import { bases } from '../../requests/bases';
import { boxWithId } from '../boxes/tree';
import type { StoredItem, StoredOffer, StoredSeller } from './data';

export const listedSeller = ({ id, status, profile }: StoredSeller): ListedProvider => ({
  id,
  title: profile.title,
  profile_picture: profile.profile_picture,
  status,
});

/**
 * Only personal sellers get an `id_url`, and it is empty without a scan. `givenScan` compares it
 * with what the client sends back, so a change to its form affects how an unchanged scan is
 * recognised.
 */
export const sellerRecord = ({ id, profile, scan }: StoredSeller): ServiceProvider => ({
  id,
  ...profile,
  ...(profile.type === 'PERSONAL' && {
    id_url: scan ? `${bases.main}service-provider/${id}/document` : '',
  }),
});

/**
 * The context of the offer must still exist, since its name and image are read without a check.
 */
export function offerRecord(offer: StoredOffer): ConfigurableProduct {
  const { name, image } = boxWithId(offer.context_id)!;
  return {
    ...offer,
    text: withoutSummaries(offer.text),
    context_name: name,
    real_context_name: name,
    context_image: image || undefined,
  };
}

/** Only the store's own pages show summaries. */
const withoutSummaries = ({ languages, ...texts }: StoredOffer['text']): ConfigurableProduct['text'] => ({
  languages,
  ...Object.fromEntries(
    Object.entries(texts).map(([language, text]) => [language, { ...text, summary: undefined }]),
  ),
});

/**
 * Relies on the offer having a title in its default language, which `givenText` enforces.
 */
export const itemRecord = (item: StoredItem, { text, default_language }: StoredOffer): SimpleProduct => ({
  ...item,
  text: { ...item.text, configurable_title: text[default_language]!.title },
});
