import type { SimpleProductForm, StoreShippingCost } from '../../../../../contract/store';
import { wholeCents } from '../../../../core/whole-cents';

/** Size of a package in centimetres, weight in kilograms. */
export type Package = SimpleProductForm['product']['dimension'];

const CUBIC_CENTIMETRES = 1_000_000;

/** Returns the fee in cents: `price` is in euros, `rate` in percent of it. */
export const calculateMarketingFee = (price: number, rate: number): number => wholeCents(price * rate);

/** Returns the fee in cents: by volume or by weight, whichever is higher, but at least `minimum_cost`. */
export function calculateLogisticFee(
  { length, width, height, package_weight }: Package,
  { minimum_cost, cost_per_m3, cost_per_kg }: StoreShippingCost,
): number {
  const byRoom = (length * width * height * cost_per_m3) / CUBIC_CENTIMETRES;
  return wholeCents(Math.max(minimum_cost, byRoom, package_weight * cost_per_kg));
}
