import type { Language } from '../../../../src/contract/basics';
import type { ProductText, SimpleProduct, WeightUnit } from '../../../../src/contract/store';
import { entries } from '../../../data/many';
import { once } from '../../../data/once';
import { poster } from '../../../pictures/addresses';
import { foodCategories } from '../categories';
import type { StoredItem, StoredOffer } from '../data';
import { USUAL_FEE, shippingCost } from '../fees';
import { farmShop } from './farm-shop';
import { groupPurchases } from './group-purchases';

export interface FoodRow {
  id: number;
  category: number;
  /** What its picture shows. */
  sign?: string;
  box: number;
  /** The first one is the language that it was written in. */
  words: Partial<Record<Language, ProductText>>;
  /**
   * For example "250 g 6.50, mezza 1.2 kg 26.00": the package where there is one, how much is in it, and the price. In
   * front, "draft" tells that it can't be bought yet, "old" that nobody has measured its package.
   */
  sizes?: string;
  /** The group of those who buy it. */
  buyers: number;
  seller?: number | null;
  isDraft?: true;
  /** Too fresh, or too heavy, for a courier. */
  isFetched?: true;
}

const LANGUAGES: readonly Language[] = ['it', 'en'];

const rows = once(() => [...farmShop(), ...groupPurchases()]);

export const firstProducts = once(() => rows().map(product).toReversed());

export const firstItems = once(() => rows().flatMap(itemsOf));

const feeOf = (category: number): number =>
  foodCategories.find(({ id }) => id === category)!.marketing_fee ?? USUAL_FEE;

function product({ id, category, sign, box, words, seller = 61, isDraft, isFetched }: FoodRow): StoredOffer {
  const [default_language] = Object.keys(words) as Language[];
  return {
    id,
    provider_id: seller,
    context_id: box,
    image: sign ? poster(sign) : null,
    category_id: category,
    default_language,
    status: isDraft ? 'UNPUBLISHED' : 'PUBLISHED',
    allow_any_caps: isFetched ? 0 : 1,
    marketing_fee: feeOf(category),
    text: { languages: LANGUAGES.filter((language) => words[language]), ...words },
  };
}

const packages: Record<string, Record<Language, string>> = {
  bottiglia: { it: 'Bottiglia da', en: 'bottle' },
  cassetta: { it: 'Cassetta da', en: 'box' },
  forma: { it: 'Forma da', en: 'wheel' },
  lattina: { it: 'Lattina da', en: 'tin' },
  mezza: { it: 'Mezza forma da', en: 'half wheel' },
  sacco: { it: 'Sacco da', en: 'sack' },
  vasetto: { it: 'Vasetto da', en: 'jar' },
};

/** In kilograms: what is sold here by the litre weighs nearly as much. */
const weights: Record<WeightUnit, number> = { g: 0.001, hg: 0.1, kg: 1, cl: 0.01, l: 1 };

const SIZE = /^(?:(draft|old) )?(?:([a-z]{3,}) )?([\d.]+) (g|hg|kg|cl|l) (\d+\.\d\d)$/;

const itemsOf = (row: FoodRow): StoredItem[] =>
  (row.sizes ? entries(row.sizes) : []).map((size, index) => {
    const [, mark, container, amount, unit, euros] = SIZE.exec(size)!;
    const { languages } = product(row).text;
    const price = Number(euros);
    const titleIn = (language: Language) => {
      const measure = `${Number(amount).toLocaleString(language)} ${unit}`;
      const name = packages[container]?.[language];
      return !name ? measure : language === 'it' ? `${name} ${measure}` : `${measure} ${name}`;
    };
    return {
      entity: {
        id: row.id * 10 + index,
        configurable_id: row.id,
        group_id: row.buyers,
        status: mark === 'draft' ? 'UNPUBLISHED' : 'PUBLISHED',
        hide_total_seats: '0',
      },
      text: {
        languages,
        ...Object.fromEntries(languages.map((language) => [language, { title: titleIn(language) }])),
      },
      price: { price, currency: 'EUR', vat_included: 1, price_list: `2026-${row.id}` },
      qty: { total_qty: 10 + ((row.id * 7 + index * 13) % 50) },
      ...(mark !== 'old' && {
        general: {
          weight: Number(amount),
          weight_unit: unit as WeightUnit,
          marketing_fee: Math.round(price * feeOf(row.category)),
          ...packed(Number(amount) * weights[unit as WeightUnit]),
        },
      }),
    };
  });

/** With straw around it: three litres for each kilogram. */
function packed(kilograms: number): SimpleProduct['general'] {
  const side = Math.max(8, Math.ceil(Math.cbrt(kilograms * 3000)));
  const [length, width, height] = [side + 4, side, side];
  const package_weight = Math.ceil(kilograms * 11) / 10;
  const { minimum_cost, cost_per_m3, cost_per_kg } = shippingCost;
  const byVolume = (length * width * height * cost_per_m3) / 1_000_000;
  const logistics_fee = Math.round(Math.max(minimum_cost, byVolume, package_weight * cost_per_kg));
  return { length, width, height, package_weight, logistics_fee, max_storage_duration: 7 };
}
