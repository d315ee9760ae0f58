import type { ConfigurableProduct } from '../../../contract/store';

/**
 * Changes the picture URLs of an offer that was just saved. The service reuses the URL of a replaced picture, so
 * browsers would keep showing the cached one.
 */
export const withNewPictures = (offer: ConfigurableProduct): ConfigurableProduct => ({
  ...offer,
  image: renewed(offer.image),
  context_image: renewed(offer.context_image),
});

const renewed = (address: string | null): string | null =>
  address && `${address}${address.includes('?') ? '&' : '?'}cb=${Date.now()}`;
