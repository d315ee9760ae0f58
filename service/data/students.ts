/*
 * Generates 200 student rows by stepping through fixed lists with the index, so each start gives
 * the same people with the same ids, 101 to 300. First name, surname and look come from lists of
 * different lengths, which keeps the combinations varied.
 */
import type { PersonRow } from './people';

const women = `
  Alice, Arianna, Asia, Camilla, Chiara, Cristina, Elisa, Emma, Francesca, Gaia, Ginevra, Greta, Lucia, Ludovica,
  Martina, Matilde, Rebecca, Sara, Serena, Viola`;

const men = `
  Alessandro, Amir, Christian, Daniele, Diego, Edoardo, Enrico, Filippo, Francesco, Gabriele, Giacomo, Leonardo,
  Luca, Marco, Michele, Nathan, Pietro, Samuele, Simone, Yuri`;

const surnames = listed(`
  Agazzi, Algeri, Barcella, Belotti, Benigni, Bertocchi, Bonetti, Brignoli, Carminati, Cattaneo, Cortesi, Donadoni,
  Esposito, Facchinetti, Ferrari, Foresti, Gamba, Ghilardi, Gotti, Gritti, Invernizzi, Locatelli, Longhi, Maffeis,
  Magri, Manzoni, Mazzoleni, Merelli, Milesi, Nava, Noris, Paganelli, Pandolfi, Pesenti, Piazzalunga, Plebani,
  Previtali, Ravasio, Rossini, Rota, Salvi, Scarpellini, Signorelli, Suardi, Taiocchi, Tiraboschi, Valsecchi,
  Vavassori, Zambelli, Zanchi, Zucchelli`);

/**
 * Styles are tied to the name here, so that a look is drawn from the choices of its own list.
 */
const names = [
  ...listed(women).map((name) => ({ name, styles: ['bob', 'bun', 'curly', 'long'] })),
  ...listed(men).map((name) => ({ name, styles: ['beard', 'curly', 'short'] })),
];

/**
 * Coral stands here twice, which makes seven entries: no common factor with the 3, 4 or 5 of the
 * other look lists.
 */
const walls = ['blue', 'coral', 'green', 'teal', 'violet', 'yellow', 'coral'];

/** Those who hear the lecture. Lists without a common factor in their lengths: no two share both names. */
export const students: PersonRow[] = Array.from({ length: 200 }, (_, index) => {
  // Steps of 3 through 40 names still reach every name before one repeats, and mix both lists
  // early: index 0 is Alice, index 7 is Amir.
  const { name, styles } = names[(index * 3) % names.length];
  const surname = surnames[index % surnames.length];
  // Index 1 gives "bun black olive coral". Indexes 4, 13, 22 and so on get an empty look instead.
  const look = [
    styles,
    ['brown', 'black', 'auburn', 'blond', 'black'],
    ['fair', 'olive', 'fair', 'tan'],
    walls,
  ];
  return {
    id: 101 + index,
    name,
    surname,
    email: `${name}.${surname}@studenti.example`.toLowerCase(),
    look: index % 9 === 4 ? '' : look.map((choices) => choices[index % choices.length]).join(' '),
    work_place: 'Università',
    job: 'Studia design',
  };
});

function listed(words: string): string[] {
  return words.trim().split(/,\s+/);
}
