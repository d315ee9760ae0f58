import type { ConfigurableProduct } from '../../../contract/store';

/**
 * Adds a new query parameter to the picture URLs of a saved course or product. The service reuses the URL of a replaced
 * picture, which the browser would otherwise take from its cache.
 */
export const withNewPictures = (offer: ConfigurableProduct): ConfigurableProduct => ({
  ...offer,
  image: renewed(offer.image),
  context_image: renewed(offer.context_image),
});

const renewed = (address?: string): string | undefined =>
  address && `${address}${address.includes('?') ? '&' : '?'}cb=${Date.now()}`;
