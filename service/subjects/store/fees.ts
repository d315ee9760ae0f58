import type { StoreShippingCost } from '../../../src/contract/store';

/** For selling something, in percent of its price, where its category doesn't tell another. */
export const USUAL_FEE = 10;

/** From the farm to the door. */
export const shippingCost: StoreShippingCost = { minimum_cost: 500, cost_per_m3: 20_000, cost_per_kg: 150 };
