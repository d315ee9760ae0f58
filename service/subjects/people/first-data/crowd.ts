/*
 * Generates 289 people from word lists and cuts them by position: the first 200 become students,
 * the remaining 89 volunteers. The rows keep the short form with a `look`; picture, profile and
 * default values are added when they pass through `person()` together with the handwritten rows.
 */
import { entries, many, pickAt } from '../../../data/many';
import type { PersonRow } from './people';

const women = `
  Alice, Arianna, Asia, Camilla, Chiara, Cristina, Elisa, Emma, Francesca, Gaia, Ginevra, Greta, Lucia, Ludovica,
  Martina, Matilde, Rebecca, Sara, Serena, Viola`;

const men = `
  Alessandro, Amir, Christian, Daniele, Diego, Edoardo, Enrico, Filippo, Francesco, Gabriele, Giacomo, Leonardo,
  Luca, Marco, Michele, Nathan, Pietro, Samuele, Simone, Yuri`;

export const surnames = entries(`
  Agazzi, Algeri, Barcella, Belotti, Benigni, Bertocchi, Bonetti, Brignoli, Carminati, Cattaneo, Cortesi, Donadoni,
  Esposito, Facchinetti, Ferrari, Foresti, Gamba, Ghilardi, Gotti, Gritti, Invernizzi, Locatelli, Longhi, Maffeis,
  Magri, Manzoni, Mazzoleni, Merelli, Milesi, Nava, Noris, Paganelli, Pandolfi, Pesenti, Piazzalunga, Plebani,
  Previtali, Ravasio, Rossini, Rota, Salvi, Scarpellini, Signorelli, Suardi, Taiocchi, Tiraboschi, Valsecchi,
  Vavassori, Zambelli, Zanchi, Zucchelli`);

/**
 * The styles travel with the name, so that a look drawn later fits it: 'beard' can only come with
 * a name from `men`.
 */
export const names = [
  ...entries(women).map((name) => ({ name, styles: ['bob', 'bun', 'curly', 'long'] })),
  ...entries(men).map((name) => ({ name, styles: ['beard', 'curly', 'short'] })),
];

const hair = ['brown', 'black', 'auburn', 'blond', 'black'];
const skins = ['fair', 'olive', 'fair', 'tan'];
const walls = ['blue', 'coral', 'green', 'teal', 'violet', 'yellow', 'coral'];

const trades = entries(`
  Insegna matematica, Ristorazione, In pensione, Restauro, Logistica, Sviluppo software, Infermeria, Vigili del fuoco,
  Giardinaggio, Studio notarile, Scuola guida`);

/**
 * The two lists give 40 names, and 3 and 40 have no common factor, which is why the step reaches
 * them all: index 14 leads to 42 % 40 = 2, Asia. With a number of names divisible by 3, two thirds
 * of them would never appear.
 */
const crowd = many(289, (pick, index) => {
  // A step of 3 mixes women and men, and still reaches every name.
  const { name, styles } = names[(index * 3) % names.length];
  // Ids run from 101 to 389, above those of the handwritten rows. Indexes 4, 13, 22 and so on get
  // no picture. The parts of a look keep the order style, hair, skin, wall.
  return {
    id: 101 + index,
    name,
    surname: pick(surnames),
    look: index % 9 === 4 ? '' : [styles, hair, skins, walls].map((choices) => pick(choices)).join(' '),
  };
});

export const emailAt = (host: string, { name, surname }: { name: string; surname: string }): string =>
  `${name}.${surname}@${host}.example`.toLowerCase();

/** Students who attend the lecture. */
export const students: PersonRow[] = crowd.slice(0, 200).map((person) => ({
  ...person,
  email: emailAt('studenti', person),
  work_place: 'Università',
  job: 'Studia design',
}));

/** Volunteers who help at the yearly festival. */
export const volunteers: PersonRow[] = crowd.slice(200).map((person, index) => ({
  ...person,
  email: emailAt('posta', person),
  work_place: '',
  job: pickAt(index)(trades),
}));
