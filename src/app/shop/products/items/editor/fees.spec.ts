/*
 * Checks both fee calculations, especially where rounding to whole cents matters.
 */
import { calculateLogisticFee, calculateMarketingFee } from './fees';

// Euros times percent is already cents: 12.35 at 10 % is 123.5, rounded up to 124.
it.each([
  { price: 12, rate: 10, fee: 120 },
  { price: 12.35, rate: 10, fee: 124 },
  { price: 1.15, rate: 10, fee: 12 },
  { price: 12.34, rate: 10, fee: 123 },
  { price: 19.99, rate: 7.5, fee: 150 },
  { price: 0.1, rate: 0, fee: 0 },
])('calculates $rate % of $price euros in whole cents', ({ price, rate, fee }) => {
  expect(calculateMarketingFee(price, rate)).toBe(fee);
});

// 50 × 40 × 30 cm is 0.06 m³, which costs 1200; 4.25 kg at 150 is 637.5, so 638.
it.each([
  { by: 'its minimum', size: [40, 30, 20, 2], fee: 500 },
  { by: 'its volume', size: [50, 40, 30, 2], fee: 1200 },
  { by: 'its weight', size: [40, 30, 20, 4.25], fee: 638 },
  { by: 'its volume in whole cents', size: [40.5, 30.5, 20.5, 0.5], fee: 506 },
])('calculates the shipping fee of a package by $by', ({ size, fee }) => {
  const [length, width, height, package_weight] = size;
  const rates = { minimum_cost: 500, cost_per_m3: 20_000, cost_per_kg: 150 };
  expect(calculateLogisticFee({ length, width, height, package_weight }, rates)).toBe(fee);
});
