/*
 * Holds the farm's products that keep in a larder or come from the dairy and the bakery, as plain
 * rows in the same form as those of the garden. Unlike those, each row names its category, and
 * rows of one category stand together. Italian words are present in every row, English ones in
 * about half. A row may lack sizes, as the ricotta does, which is still a draft. The acacia honey
 * is the one row that names a `seller`; it is a draft as well, and so is its single size.
 */
import type { FarmRow } from './farm-shop';

/**
 * Names and numbers are paired by position, so a new one has to be inserted at the same place on
 * both sides. The numbers are ids from `foodCategories`, where 32 is "Olio e conserve", 33
 * "Formaggi", 34 "Pane e farine" and 35 "Miele e dolci"; they have to change together with that
 * list. The fee depends on them too: the list gives 12 percent for 32 and 35 and 8 for 33, while
 * 34 has no fee of its own, so that `categoryIn` returns `USUAL_FEE`, which is 10. Id 31, fruit
 * and vegetables, isn't needed here.
 */
const [OIL_AND_JARS, CHEESE, BREAD_AND_FLOUR, HONEY_AND_SWEETS] = [32, 33, 34, 35];

/** Cheese, bread, preserves and honey. */
export const larder: FarmRow[] = [
  {
    category: CHEESE,
    words: {
      it: [
        'Formaggella di capra',
        'Sessanta giorni in cantina, girata a mano da chi passava.',
        { ingredients: 'Latte crudo di capra, sale, caglio', allergens: 'Latte' },
      ],
      en: [
        'Goat’s cheese',
        'Sixty days in the cellar, turned by whoever walked past.',
        { ingredients: 'Raw goat’s milk, salt, rennet', allergens: 'Milk' },
      ],
    },
    sign: 'cheese',
    sizes: '300 g 7.80, mezza 1 kg 24.00, forma 2 kg 45.00',
  },
  {
    category: CHEESE,
    words: { it: ['Stracchino', 'Va mangiato entro domenica. Non è mai stato un problema.'] },
    sign: 'milk',
    sizes: '400 g 8.80',
    isPickupOnly: true,
  },
  {
    category: CHEESE,
    words: {
      it: [
        'Formaggio d’alpeggio dell’estate scorsa, stagionato finché abbiamo resistito',
        'Sa di fieno, di genziana e un po’ di mucca.',
        { technical_features: 'Stagionatura: 17 mesi', allergens: 'Latte' },
      ],
      en: [
        'Mountain cheese from last summer, aged for as long as we could leave it alone',
        'It tastes of hay, of gentian, and slightly of cow.',
        { technical_features: 'Aged for 17 months', allergens: 'Milk' },
      ],
    },
    sign: 'cheese',
    sizes: '250 g 6.50, 500 g 12.50, mezza 3.5 kg 79.00',
  },
  {
    category: CHEESE,
    words: { it: ['Caprino fresco', 'Con erba cipollina, se la capra ne ha lasciata.'] },
    sign: 'cheese',
    sizes: '150 g 4.50, 300 g 8.40',
    isPickupOnly: true,
  },
  {
    category: CHEESE,
    words: { it: ['Ricotta', 'Quando c’è, c’è. Il prezzo lo decidono le capre.'] },
    sign: 'milk',
    isDraft: true,
  },
  {
    category: HONEY_AND_SWEETS,
    words: {
      it: ['Miele di castagno', 'Scuro, amaro e con un suo carattere. Come la zia Pina.'],
      en: ['Chestnut honey', 'Dark, bitter, and with a mind of its own. Like aunt Pina.'],
    },
    sign: 'honey',
    sizes: 'vasetto 250 g 5.50, vasetto 500 g 9.80, vasetto 1 kg 18.00',
  },
  {
    category: HONEY_AND_SWEETS,
    words: { it: ['Miele di acacia', 'Le api hanno finito, le carte non ancora.'] },
    sign: 'honey',
    sizes: 'draft vasetto 250 g 6.20',
    seller: 62,
    isDraft: true,
  },
  {
    category: HONEY_AND_SWEETS,
    words: {
      it: [
        'Biscotti di meliga',
        'Si spezzano nel pacco e spariscono dal piatto.',
        {
          ingredients: 'Farina di mais e di grano, burro, uova, zucchero',
          allergens: 'Glutine, latte, uova',
        },
      ],
      en: [
        'Cornmeal biscuits',
        'They break in the bag and vanish from the plate.',
        { ingredients: 'Corn and wheat flour, butter, eggs, sugar', allergens: 'Gluten, milk, eggs' },
      ],
    },
    sign: 'biscuit',
    sizes: '300 g 5.40, 1 kg 16.50',
  },
  {
    category: OIL_AND_JARS,
    words: {
      it: [
        'Olio nuovo del Sebino',
        'Pizzica in gola, poi non se ne può più fare a meno.',
        { variant: 'Extravergine', place_of_production: 'Marone' },
      ],
      en: [
        'New oil from Lake Iseo',
        'It stings your throat. Then you can’t do without it.',
        { variant: 'Extra virgin', place_of_production: 'Marone' },
      ],
    },
    sign: 'oil',
    sizes: 'bottiglia 50 cl 11.00, bottiglia 75 cl 15.50, lattina 5 l 89.00',
  },
  {
    category: OIL_AND_JARS,
    words: {
      it: ['Passata di pomodoro', 'Agosto, in bottiglia.', { ingredients: 'Pomodori, basilico, sale' }],
      en: ['Tomato passata', 'August, in a bottle.', { ingredients: 'Tomatoes, basil, salt' }],
    },
    sign: 'pot',
    sizes: 'bottiglia 70 cl 3.40, cassetta 6 kg 27.00',
  },
  {
    category: OIL_AND_JARS,
    words: { it: ['Giardiniera', 'Croccante da far voltare gli altri tavoli.'] },
    sign: 'chili',
    sizes: 'vasetto 300 g 5.80',
  },
  {
    category: OIL_AND_JARS,
    words: {
      en: ['Quince chutney', 'Carla’s recipe. She says it needs another month. We say it doesn’t.'],
      it: [
        'Chutney di cotogne',
        'La ricetta è di Carla. Secondo lei ci vuole ancora un mese, secondo noi no.',
      ],
    },
    sign: 'pot',
    sizes: 'vasetto 200 g 4.90',
  },
  {
    category: BREAD_AND_FLOUR,
    words: {
      it: ['Farina per polenta', 'Macinata a pietra. Quaranta minuti di mescolo, e niente scorciatoie.'],
      en: ['Polenta flour', 'Stone-ground. Forty minutes of stirring, and no short cuts.'],
    },
    sign: 'corn',
    sizes: '1 kg 3.10, sacco 5 kg 13.50',
  },
  {
    category: BREAD_AND_FLOUR,
    words: {
      it: ['Pane di segale', 'Il sabato dalle otto. Alle nove resta il profumo.', { allergens: 'Glutine' }],
    },
    sign: 'bread',
    sizes: '750 g 5.20',
    isPickupOnly: true,
  },
  {
    category: BREAD_AND_FLOUR,
    words: { it: ['Orzo perlato', 'Per le sere in cui la minestra deve sembrare una cena.'] },
    sign: 'barley',
    sizes: '500 g 2.80, 1 kg 5.00',
  },
  {
    category: BREAD_AND_FLOUR,
    words: {
      it: ['Grano saraceno', 'Non è grano, e non è saraceno. È buono.'],
      en: ['Buckwheat', 'Neither buck nor wheat. Good, though.'],
    },
    sign: 'bean',
    sizes: '500 g 3.60, sacco 2 kg 13.00',
  },
];
