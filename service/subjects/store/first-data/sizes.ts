import type { Language } from '../../../../src/contract/basics';
import type { SimpleProduct, WeightUnit } from '../../../../src/contract/store';
import { entries } from '../../../data/many';
import { once } from '../../../data/once';
import type { StoredItem } from '../data';
import { shippingCost } from '../fees';
import { FoodRow, feeOf, foodRows, languagesOf } from './food';

/**
 * Matches a size such as "mezza 1.2 kg 26.00": container (optional), amount, unit and price. "draft" in front marks a
 * size that isn't published yet, "old" one whose package was never measured.
 */
const SIZE = /^(?:(draft|old) )?(?:([a-z]{3,}) )?([\d.]+) (g|hg|kg|cl|l) (\d+\.\d\d)$/;

const containers: Record<string, Record<Language, string>> = {
  bottiglia: { it: 'Bottiglia da', en: 'bottle' },
  cassetta: { it: 'Cassetta da', en: 'box' },
  forma: { it: 'Forma da', en: 'wheel' },
  lattina: { it: 'Lattina da', en: 'tin' },
  mezza: { it: 'Mezza forma da', en: 'half wheel' },
  sacco: { it: 'Sacco da', en: 'sack' },
  vasetto: { it: 'Vasetto da', en: 'jar' },
};

/** Kilograms per unit. A litre is taken to weigh one kilogram. */
const weights: Record<WeightUnit, number> = { g: 0.001, hg: 0.1, kg: 1, cl: 0.01, l: 1 };

export const firstItems = once(() => foodRows().flatMap(itemsOf));

const itemsOf = (row: FoodRow): StoredItem[] =>
  (row.sizes ? entries(row.sizes) : []).map((size, index) => {
    const [, mark, container, amount, unit, euros] = SIZE.exec(size)!;
    const weight = Number(amount);
    const weight_unit = unit as WeightUnit;
    const price = Number(euros);
    const languages = languagesOf(row);
    const titles = languages.map((language) => [
      language,
      { title: titleIn(language, `${weight.toLocaleString(language)} ${unit}`, container) },
    ]);
    return {
      entity: {
        // Products and items are listed newest first, so their ids decrease.
        id: row.id * 10 + 9 - index,
        configurable_id: row.id,
        group_id: row.buyers,
        status: mark === 'draft' ? 'UNPUBLISHED' : 'PUBLISHED',
        hide_total_seats: '0',
      },
      text: { languages, ...Object.fromEntries(titles) },
      price: { price, currency: 'EUR', vat_included: 1 },
      qty: { total_qty: 10 + ((row.id * 7 + index * 13) % 50) },
      ...(mark !== 'old' && {
        general: {
          weight,
          weight_unit,
          marketing_fee: Math.round(price * feeOf(row.category)),
          ...packed(weight * weights[weight_unit]),
        },
      }),
    };
  });

function titleIn(language: Language, measure: string, container?: string): string {
  const name = container && containers[container][language];
  if (!name) {
    return measure;
  }
  return language === 'it' ? `${name} ${measure}` : `${measure} ${name}`;
}

/** Returns size, weight and delivery cost of a package, which has a volume of three litres per kilogram. */
function packed(kilograms: number): SimpleProduct['general'] {
  const side = Math.max(8, Math.ceil(Math.cbrt(kilograms * 3000)));
  const [length, width, height] = [side + 4, side, side];
  const package_weight = Math.ceil(kilograms * 11) / 10;
  const { minimum_cost, cost_per_m3, cost_per_kg } = shippingCost;
  const byVolume = (length * width * height * cost_per_m3) / 1_000_000;
  return {
    length,
    width,
    height,
    package_weight,
    logistics_fee: Math.round(Math.max(minimum_cost, byVolume, package_weight * cost_per_kg)),
    max_storage_duration: 7,
  };
}
