/*
 * Creates the first articles of the cost report together with a separate table of real costs, with
 * regular gaps in both so that rows with missing figures occur.
 */
import { entries, many } from '../../../data/many';
import { once } from '../../../data/once';
import type { StoredCost } from '../data';

const pieces = entries(`
  Anta 600 × 2100, Anta 450 × 720, Fianco 560 × 720, Ripiano 564 × 320, Cassetto alto, Cassetto basso, Top 2400 × 640,
  Zoccolo 3000, Testiera 160, Scrittoio 120, Mensola 90, Schienale 1200 × 800, Modulo libreria`);

const woods = entries(
  'rovere, noce, frassino, olmo, larice, castagno, ciliegio, faggio, acero, laccato bianco opaco',
);

const descriptions = [
  'Bordo da 2 mm su quattro lati.',
  '',
  'Prezzo del fornitore fermo fino a fine trimestre.',
  'Due mani di fondo e una di finitura: la seconda mano si dà il giorno dopo, e il pezzo occupa il carrello per una notte.',
  '',
  'Da rivedere con il nuovo listino',
  'Scarto alto sulla venatura passante.',
];

/** Ratios of real to calculated costs, taken in turn. */
const realCostRatios = [0.97, 1.01, 1.06, 0.92, 1.18, 1.0, 1.09, 1.31, 0.99, 1.04, 1.12];

const priceRatios = [1.6, 1.45, 1.8, 1.3, 1.1];

/**
 * 130 articles of the context "Produzione", enough for four pages. `realCosts` simulates a second system that supplies
 * the real costs by the name of the article.
 */
export const firstCosts = once(() => {
  // The name of the article is the key, so if two rows had the same name, the later cost would
  // replace the earlier one.
  const realCosts = new Map<string, string>();
  const rows = many(130, (pick, index): StoredCost => {
    const article = `${pick(pieces)}, ${pick(woods)}`;
    // Spreads the costs between 18 and 277.75 in steps of a quarter. Index 7 reaches the top: 18 +
    // 259 + 0.75.
    const calculated = 18 + ((index * 37) % 260) + (index % 4) / 4;
    // Indexes 9, 26, 43 and so on add no real cost.
    if (index % 17 !== 9) {
      realCosts.set(article, (calculated * pick(realCostRatios)).toFixed(2));
    }
    // The gaps have different periods, so they rarely meet. Index 11 lacks the calculated cost but
    // has a real one, which still allows a margin; index 26 adds neither a real cost nor a price.
    return {
      id: 2601 + index,
      boxId: 102,
      article,
      production_cost_calculated: index % 23 === 11 ? '' : calculated.toFixed(2),
      last_price: index % 19 === 7 ? '' : (calculated * pick(priceRatios)).toFixed(2),
      description: pick(descriptions),
    };
  });
  return { rows, realCosts };
});
