import type { SimpleProductForm, StoreShippingCost } from '../../../../../contract/store';

/** Centimetres and kilograms. */
export type Package = SimpleProductForm['product']['dimension'];

const CUBIC_CENTIMETRES = 1_000_000;

/** In cents, like the other one. The price is in euros, the rate in percent of it. */
export const calculateMarketingFee = (price: number, rate: number): number => wholeCents(price * rate);

/** By the room that a package takes or by its weight, whichever costs more. */
export function calculateLogisticFee(
  { length, width, height, package_weight }: Package,
  { minimum_cost, cost_per_m3, cost_per_kg }: StoreShippingCost,
): number {
  const byRoom = (length * width * height * cost_per_m3) / CUBIC_CENTIMETRES;
  return wholeCents(Math.max(minimum_cost, byRoom, package_weight * cost_per_kg));
}

/** 12.35 times 10 is 123.49999999999999 to a computer, and half a cent more to everybody else. */
const wholeCents = (cents: number): number => Math.round(Number(cents.toFixed(6)));
