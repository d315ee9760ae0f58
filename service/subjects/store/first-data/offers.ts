import type { StoredOffer } from '../data';

export const firstOffers = (): StoredOffer[] => [];
