import type { ConfigurableProduct } from '../../../contract/store';

/** An offer that was just saved. Browsers would go on showing the pictures that they know by the old addresses. */
export const withNewPictures = (offer: ConfigurableProduct): ConfigurableProduct => ({
  ...offer,
  image: renewed(offer.image),
  context_image: renewed(offer.context_image),
});

const renewed = (address: string | null): string | null =>
  address && `${address}${address.includes('?') ? '&' : '?'}cb=${Date.now()}`;
