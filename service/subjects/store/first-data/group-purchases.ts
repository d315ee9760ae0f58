/*
 * Makes 500 `FoodRow` records for group purchases from three short tables. Goods and farms are
 * parsed when the module loads; `groupPurchases` then combines a good, a farm and a sentence for
 * each row. `foodRows` puts the result in front of the farm shop's products. The price text is
 * only carried along here, and `sizes.ts` parses it later.
 */
import { entries, lines, many } from '../../../data/many';
import type { FoodRow } from './food';

/** Products of the shop, a line for each: `category picture name: size price, size price`. */
const goods = lines(`
  31 citrus Arance tarocco: cassetta 5 kg 11.00, cassetta 10 kg 20.00
  31 citrus Clementine con la foglia: 1 kg 2.90, cassetta 5 kg 12.50
  31 apple Mele renetta: 1 kg 2.60, cassetta 10 kg 21.00
  31 pear Pere abate: 1 kg 3.20, cassetta 5 kg 14.00
  31 pumpkin Zucca mantovana: 1 kg 2.40
  31 leaf Cavolo nero: 500 g 2.20
  31 carrot Carote di montagna: 1 kg 2.30, sacco 5 kg 9.50
  31 sack Patate di collina: sacco 5 kg 8.00, sacco 10 kg 14.00
  31 garlic Cipolle dorate: 1 kg 1.90, sacco 5 kg 8.50
  32 oil Olio extravergine nuovo: bottiglia 75 cl 13.50, lattina 5 l 72.00
  32 pot Passata di pomodoro: bottiglia 70 cl 3.40
  32 pot Giardiniera croccante: vasetto 300 g 5.80
  32 bean Fagioli secchi: 500 g 4.20, sacco 5 kg 36.00
  33 cheese Formaggella stagionata sessanta giorni: 300 g 6.90, forma 2 kg 39.00
  33 cheese Caprino fresco: 150 g 4.50
  33 cheese Stracchino di malga: 400 g 8.80, mezza 1.2 kg 25.00
  34 barley Farina di farro macinata a pietra: 1 kg 3.60, sacco 5 kg 16.00
  34 corn Farina per polenta: 1 kg 3.10, sacco 5 kg 13.50
  34 bread Pane di segale con le noci: 750 g 5.20
  34 pasta Pasta di grano duro: 500 g 2.70, cassetta 6 kg 29.00
  35 honey Miele di castagno: vasetto 250 g 5.50, vasetto 500 g 9.80
  35 honey Miele di tarassaco: vasetto 250 g 6.20
  35 biscuit Biscotti di grano saraceno: 300 g 5.40`).map((line) => {
  // The name runs up to the last colon followed by a space, so "31 pumpkin Zucca mantovana: 1 kg
  // 2.40" gives category 31, sign "pumpkin", name "Zucca mantovana" and sizes "1 kg 2.40". A line
  // of another shape makes `exec` return null, and the destructuring throws while the module
  // loads.
  const [, category, sign, name, sizes] = /^(\d+) (\w+) (.+): (.+)$/.exec(line)!;
  // The category has to be a number, because `feeOf` looks it up with `===`.
  return { category: Number(category), sign, name, sizes };
});

const farms = entries(`
  Cascina Gritti, Azienda agricola Fratelli Zanchi, Cooperativa Il Solco, Podere Malvezzi, Cascina Sant’Anna,
  Fattoria Le Querce, Azienda agricola biologica Valle del Lujo, Cascina Belfiore, Orti di Astino, Podere Tre Gelsi,
  Fattoria Nava, Cooperativa Terra Alta, Cascina del Fico, Azienda agricola Pesenti e figlie, Podere La Fornace,
  Cascina Morlana, Fattoria dei Sambuchi, Cooperativa Campo Aperto, Cascina Oriano, Podere Bonaldi,
  Azienda agricola Colleoni, Fattoria Monte Canto`);

const terms = [
  'Si ordina entro giovedì, si ritira sabato.',
  'Parte quando siamo in dieci.',
  'Lo porta Tommaso, se il furgone vuole.',
  'Da dividere con i vicini, o da non dire ai vicini.',
  'Consegna a Santa Lucia, asinello compreso.',
];

/** 500 products, combined from `goods` and `farms`. */
export const groupPurchases = (): FoodRow[] =>
  many(500, (pick, index) => {
    // Takes `name` out of the good, since a `FoodRow` has no such field: it only becomes part of
    // the title.
    const { name, ...good } = pick(goods);
    const farm = pick(farms);
    // The farm is picked once, so title and place of production agree. Drafts are spread through
    // the list: index 5, 22 and 39 give the ids 7795, 7778 and 7761.
    return {
      ...good,
      id: 7800 - index,
      box: 30,
      buyers: 301,
      words: { it: [`${name}, ${farm}`, pick(terms), { place_of_production: farm }] },
      isDraft: index % 17 === 5,
    };
  });
