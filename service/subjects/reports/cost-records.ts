/*
 * Turns stored costs into rows of the report. Amounts arrive as text, are parsed by `amountIn`,
 * compared as numbers and written back with two decimals. In between, `undefined` stands for an
 * unknown figure and passes through each step that depends on it.
 */
import type { CostReportRow } from '../../../src/contract/reports';
import type { StoredCost } from './data';
import { firstCosts } from './first-data/costs';

/** Parses "12.5", "€ 12,50" or "1.250,00". Returns `undefined` if the text isn't an amount. */
export function amountIn(text: string): number | undefined {
  const bare = text.replace(/[€\s]/g, '');
  // A comma decides how dots are read: "1.250,00" becomes 1250, but "1.250" without a comma is
  // 1.25.
  const plain = bare.includes(',') ? bare.replaceAll('.', '').replace(',', '.') : bare;
  return /^-?\d+(\.\d+)?$/.test(plain) ? Number(plain) : undefined;
}

/** Figures that can't be calculated are returned as `''`. */
export function costRecord(cost: StoredCost): CostReportRow {
  const real = firstCosts().realCosts.get(cost.article) ?? '';
  const [calculated, spent, price] = [cost.production_cost_calculated, real, cost.last_price].map(amountIn);
  const diff = calculated !== undefined && spent !== undefined ? spent - calculated : undefined;
  // A calculated cost of 0 counts as unknown here, which avoids a division by zero. For 100
  // calculated and 106 spent the result is 6, marked yellow.
  const percentage = diff !== undefined && calculated ? (diff / calculated) * 100 : undefined;
  const costOfOne = spent ?? calculated;
  const margin = price && costOfOne !== undefined ? ((price - costOfOne) / price) * 100 : undefined;
  return {
    id: cost.id,
    article: cost.article,
    description: cost.description,
    production_cost_calculated: cost.production_cost_calculated,
    last_price: cost.last_price,
    production_cost_from_gamma: real,
    diff: textOf(diff),
    diff_percentage: textOf(percentage),
    margin: textOf(margin),
    marker: markerFor(percentage),
  };
}

const textOf = (amount?: number): string => amount?.toFixed(2) ?? '';

function markerFor(percentage?: number): CostReportRow['marker'] {
  if (percentage === undefined) {
    return 'error';
  }
  if (percentage <= 2) {
    return 'green';
  }
  return percentage <= 10 ? 'yellow' : 'red';
}
