import { entries, many, pickAt } from '../../../data/many';

const trades = [
  ['Albergo', 'key', 'Acqua in bottiglia piccola, vini e succhi per la colazione'],
  ['Bar', 'shop', 'Bibite, birra in fusti e caffè in grani'],
  ['Pizzeria', 'food', 'Birra alla spina e bibite in lattina'],
  ['Osteria', 'glass', 'Vino sfuso, gazzosa e amari'],
  ['Locanda', 'home', 'Acqua a bancali e vino in damigiana'],
  ['Gelateria', 'sun', 'Latte, panna e sciroppi'],
  ['Trattoria', 'kitchen', 'Vini della casa, acqua in vetro a rendere'],
  ['Birreria', 'machine', 'Fusti da trenta litri, sempre due di scorta'],
  ['Enoteca', 'wood', 'Franciacorta, Valcalepio e qualche rarità'],
  ['Agriturismo', 'leaf', 'Solo acqua e birra, il vino lo fanno loro'],
  ['Circolo', 'people', 'Spuma, aranciata e chinotto'],
];

const names = entries(`
  Miramonti, Al Ponte, Centrale, Stella Alpina, Due Torri, La Pergola, San Rocco, Da Tilde, Belvedere,
  Il Gallo, Vecchio Mulino, Aurora, Tre Re, La Fontana, Da Piero, Cavallino, Panorama, Il Glicine,
  La Baita, Moderno, Da Mariuccia, Al Lago, Il Cortile, La Rocca, Genzianella`);

/** Towns by delivery day: the van drives to another valley each day. */
const rounds = {
  lunedì: ['Lovere', 'Sarnico', 'Predore', 'Tavernola', 'Costa Volpino', 'Sovere'],
  martedì: ['Albino', 'Nembro', 'Gandino', 'Clusone', 'Rovetta', 'Gromo', 'Ardesio'],
  mercoledì: ['Zogno', 'San Pellegrino', 'Piazza Brembana', 'Foppolo', 'Serina', 'Selvino'],
  giovedì: ['Treviglio', 'Caravaggio', 'Romano', 'Martinengo', 'Dalmine', 'Osio', 'Verdello'],
  venerdì: ['Trescore', 'Grumello', 'Seriate', 'Schilpario', 'Vilminore', 'Castione'],
};

export const towns = Object.entries(rounds).flatMap(([day, places]) => places.map((town) => ({ town, day })));

/** Contexts below every 44th customer, nested up to five levels deep. */
const wineList = `
  kitchen Ristorante: Ordini della cucina e della sala.
    book Carta dei vini: Si rifà a ogni stagione.
      glass Rossi: Dal più leggero al più lungo.
        map Valtellina: Tre cantine, tutte in salita.
          calendar Sassella 2019: Ancora quattro casse, poi basta.
        map Valcalepio: Quello che chiedono i turisti.
      glass Bianchi: In fresco dalle undici.
  heart Matrimoni: Quante bottiglie per quanti invitati.`
  .split(/\n/)
  .slice(1);

export function customer(index: number) {
  // The lengths of the three lists have no common factor, so that no customer appears twice.
  const pick = pickAt(index);
  const [trade, theme, order] = pick(trades);
  const { town, day } = pick(towns);
  return { name: `${trade} ${pick(names)}, ${town}`, theme, order, day };
}

/** Creates an outline of `size` contexts. Most are side by side, some are nested up to six levels deep. */
export function customers(size: number): string {
  return many(size, (_, index) => {
    const { name, theme, order, day } = customer(index);
    return [`${theme} ${name}: ${order}. Consegna di ${day}.`, ...(index % 44 ? [] : wineList)];
  })
    .flat()
    .slice(0, size)
    .map((line, index) => line.replace(/^ */, `$&${10_001 + index} `))
    .join('\n');
}
