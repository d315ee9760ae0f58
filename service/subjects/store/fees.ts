import type { StoreShippingCost } from '../../../src/contract/store';

/** Fee for selling something, in percent of its price. Applies to categories without a fee of their own. */
export const USUAL_FEE = 10;

/** Cost of a delivery, in cents. */
export const shippingCost: StoreShippingCost = { minimum_cost: 500, cost_per_m3: 20_000, cost_per_kg: 150 };
