/*
 * Holds the vegetables, fruit and mixed boxes of the farm as plain rows, which `garden` joins into
 * one list. Each row has Italian words, and many have English ones too: a title, a description
 * and, in some, an object with further details. Sizes are written as one text, separated by
 * commas, each with an optional container, an amount with its unit, and the price at the end:
 * "cassetta 5 kg 18.00". A leading "draft" or "old" marks a single size, while `isDraft` marks the
 * whole row. `garden` alone is exported, so a new row has to go into one of its three lists.
 */
import type { FarmRow } from './farm-shop';

/** Boxes of vegetables and fruit, offered in a context of their own. */
const boxes: FarmRow[] = [
  {
    words: {
      it: [
        'Cassetta della settimana',
        'Quello che è pronto, e niente che non lo sia. La ricetta è sul fondo.',
        { ingredients: 'Cavolo nero, finocchi, porri, carote, una zucca da dividere e sei arance.' },
      ],
      en: [
        'Box of the week',
        'Whatever is ready, and nothing that isn’t. The recipe lies at the bottom.',
        { ingredients: 'Black kale, fennel, leeks, carrots, a pumpkin to share and six oranges.' },
      ],
    },
    sign: 'basket',
    sizes: 'cassetta 5 kg 18.00, cassetta 8 kg 27.00, cassetta 12 kg 38.00',
    isPickupOnly: true,
  },
  {
    words: {
      it: ['Cassetta per la minestra', 'Si taglia tutto, si accende il fuoco, si va a leggere.'],
      en: ['Soup box', 'Chop it all, light the stove, go and read.'],
    },
    sign: 'pot',
    sizes: 'cassetta 3 kg 9.50, cassetta 5 kg 15.00',
  },
  {
    words: {
      it: ['Cassetta degli agrumi', 'Arance, clementine e un bergamotto che nessuno sa mai come usare.'],
      en: ['Citrus box', 'Oranges, clementines, and one bergamot that nobody knows what to do with.'],
    },
    sign: 'citrus',
    sizes: 'cassetta 5 kg 16.00, cassetta 10 kg 29.00',
  },
  {
    words: {
      it: [
        'Verdure storte, doppie o troppo piccole, buonissime lo stesso',
        'Al mercato non le vogliono. Peggio per loro.',
      ],
      en: [
        'Vegetables that are crooked, double or far too small, and taste every bit as good',
        'The market doesn’t want them. The market is wrong.',
      ],
    },
    sign: 'carrot',
    sizes: 'cassetta 5 kg 10.00',
  },
  {
    words: { it: ['Cassetta di Natale', 'Mancano solo le noci, i nastri e qualcuno che li annodi.'] },
    sign: 'gift',
    sizes: 'draft cassetta 8 kg 49.00',
    isDraft: true,
  },
];

/** Vegetables that are in season in December. */
const vegetables: FarmRow[] = [
  {
    words: {
      it: [
        'Cavolo nero',
        'Dopo la prima gelata è più dolce. La gelata è arrivata martedì.',
        { variant: 'Foglia riccia' },
      ],
      en: ['Black kale', 'Sweeter after the first frost, which came on Tuesday.', { variant: 'Curly leaf' }],
    },
    sign: 'leaf',
    sizes: '500 g 2.20, cassetta 3 kg 11.00',
  },
  {
    words: { it: ['Verza', 'Una sola basta per quattro, o per due con molta pazienza.'] },
    sign: 'sprout',
    sizes: '1 kg 2.10, old 2 kg 3.90',
  },
  {
    words: {
      it: ['Radicchio tardivo', 'Amaro quanto basta. Sta bene con tutto quello che non lo è.'],
      en: ['Late radicchio', 'Just bitter enough. It goes with everything that isn’t.'],
    },
    sign: 'flower',
    sizes: '300 g 3.40, cassetta 2 kg 19.50',
  },
  {
    words: {
      it: ['Zucca mantovana', 'Si vende a pezzi: intera la solleva solo Lorenzo.'],
      en: ['Mantuan pumpkin', 'Sold in pieces. Only Lorenzo can lift a whole one.'],
    },
    sign: 'pumpkin',
    sizes: '1 kg 2.40, 2.5 kg 5.50',
  },
  {
    words: { it: ['Porri', 'Con tutta la barba.'] },
    sign: 'sprout',
    sizes: '1 kg 2.80, cassetta 5 kg 12.00',
  },
  {
    words: {
      it: ['Finocchi', 'Tondi per l’insalata, lunghi per il forno. Mescolati per la pace in casa.'],
      en: ['Fennel', 'Round ones for salad, long ones for the oven. Mixed, for peace in the family.'],
    },
    sign: 'leaf',
    sizes: '1 kg 2.60, cassetta 5 kg 11.50',
  },
  {
    words: { it: ['Cavolfiore viola', 'In pentola diventa verde. Non è colpa vostra.'] },
    sign: 'flower',
    sizes: '1 kg 3.00',
  },
  {
    words: {
      it: ['Topinambur', 'Un’ora per pelarli, cinque minuti per finirli.'],
      en: ['Jerusalem artichokes', 'An hour to peel, five minutes to finish.'],
    },
    sign: 'sprout',
    sizes: '500 g 2.90, 1 kg 5.20',
  },
  {
    words: { it: ['Barbabietole già cotte', 'Le macchie sul grembiule le abbiamo fatte noi.'] },
    sign: 'beet',
    sizes: '500 g 2.50',
  },
  {
    words: {
      it: [
        'Patate di collina a pasta gialla, per gnocchi, purè e discussioni in famiglia',
        'Tengono la forma. Di solito anche la famiglia.',
        { place_of_production: 'Campo alto, Sorisole' },
      ],
      en: [
        'Yellow potatoes from the hill, for gnocchi, mash and family arguments',
        'They hold together. So does the family, mostly.',
        { place_of_production: 'Upper field, Sorisole' },
      ],
    },
    sign: 'sack',
    sizes: '2 kg 3.60, sacco 5 kg 8.00, sacco 10 kg 14.50',
  },
  {
    words: { it: ['Carote di sabbia', 'La sabbia è compresa nel prezzo.'] },
    sign: 'carrot',
    sizes: '1 kg 2.30, sacco 5 kg 9.50',
  },
  {
    words: {
      it: ['Sedano rapa', 'Buonissimo. Nessuno è ancora riuscito a fotografarlo.'],
      en: ['Celeriac', 'Delicious. Nobody has managed to take its picture yet.'],
    },
    sizes: '1 kg 3.10',
  },
  {
    words: { it: ['Aglio in treccia', 'Dura fino a maggio. Tiene lontani vampiri e raffreddori.'] },
    sign: 'garlic',
    sizes: '500 g 6.50, draft 1 kg 12.00',
  },
];

/**
 * Fruit, in the same form as the vegetables. The price belongs to the whole size and not to a
 * kilo: the russet apples cost 2.60 for 1 kg, 11.50 for 5 kg (2.30 a kilo) and 21.00 for 10 kg
 * (2.10 a kilo). Decimals need a point, as the comma separates sizes. Details are written for each
 * language separately, so a change has to be made in both: the oranges have "Sicilia" in one and
 * "Sicily" in the other, and the variant of the apples stands in the Italian words alone. The
 * quinces are a draft as a row, although their size isn't marked as one.
 */
const fruit: FarmRow[] = [
  {
    words: {
      it: ['Mele renetta', 'Brutte, ruvide, e le prime a finire.', { variant: 'Renetta del Canada' }],
      en: ['Russet apples', 'Ugly, rough, and always the first to go.'],
    },
    sign: 'apple',
    sizes: '1 kg 2.60, cassetta 5 kg 11.50, cassetta 10 kg 21.00',
  },
  {
    words: { it: ['Pere da cuocere', 'Crude sono sassi. Con il vino rosso, un’altra storia.'] },
    sign: 'pear',
    sizes: '1 kg 2.90, cassetta 5 kg 13.00',
  },
  {
    words: {
      it: ['Kaki', 'Maturano tutti nello stesso momento: il vostro.'],
      en: ['Persimmons', 'They all ripen at the same moment. Be there.'],
    },
    sign: 'persimmon',
    sizes: '1 kg 3.20, cassetta 3 kg 8.70',
    isPickupOnly: true,
  },
  {
    words: {
      it: [
        'Arance tarocco',
        'Le coltiva la zia di Beatrice. Noi le scarichiamo dal camion.',
        { place_of_production: 'Lentini', ingredient_origin: 'Sicilia' },
      ],
      en: [
        'Blood oranges',
        'Beatrice’s aunt grows them. We get them off the truck.',
        { place_of_production: 'Lentini', ingredient_origin: 'Sicily' },
      ],
    },
    sign: 'citrus',
    sizes: '2 kg 5.00, cassetta 5 kg 11.00, cassetta 10 kg 20.00',
  },
  {
    words: {
      it: ['Noci', 'Raccolte prima degli scoiattoli, di pochissimo.', { allergens: 'Frutta a guscio' }],
      en: ['Walnuts', 'Gathered just before the squirrels came.', { allergens: 'Nuts' }],
    },
    sign: 'nut',
    sizes: '500 g 5.40, sacco 2 kg 19.00',
  },
  {
    words: { it: ['Mele cotogne', 'Profumano l’armadio finché non decidete che cosa farne.'] },
    sign: 'apple',
    sizes: '1 kg 3.50',
    isDraft: true,
  },
];

/**
 * The five mixed boxes come first and are copied with `box: 901`, so their rows needn't repeat the
 * number. As it is set after the spread, it would also replace a `box` written in a row. The
 * vegetables and fruit are taken over as they are, without a `box`. A row therefore gets its
 * context from the list it stands in: moving one from `vegetables` to `boxes` is enough to give it
 * the number. The order of the lists and of their rows is kept, which makes 24 rows in all.
 */
export const garden: FarmRow[] = [...boxes.map((row) => ({ ...row, box: 901 })), ...vegetables, ...fruit];
