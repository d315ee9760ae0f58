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

const names = [
  ...listed(women).map((name) => ({ name, styles: ['bob', 'bun', 'curly', 'long'] })),
  ...listed(men).map((name) => ({ name, styles: ['beard', 'curly', 'short'] })),
];

const walls = ['blue', 'coral', 'green', 'teal', 'violet', 'yellow', 'coral'];

const trades = listed(`
  Insegna matematica, Ristorazione, In pensione, Restauro, Logistica, Sviluppo software, Infermeria, Vigili del fuoco,
  Giardinaggio, Studio notarile, Scuola guida`);

/** Lists without a common factor in their lengths: no two people share both names. */
function named(index: number) {
  const { name, styles } = names[(index * 3) % names.length];
  const surname = surnames[index % surnames.length];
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
    look: index % 9 === 4 ? '' : look.map((choices) => choices[index % choices.length]).join(' '),
  };
}

const emailAt = (host: string, { name, surname }: { name: string; surname: string }): string =>
  `${name}.${surname}@${host}.example`.toLowerCase();

/** Those who hear the lecture. */
export const students: PersonRow[] = Array.from({ length: 200 }, (_, index) => {
  const person = named(index);
  return { ...person, email: emailAt('studenti', person), work_place: 'Università', job: 'Studia design' };
});

/** Those who help once a year. */
export const volunteers: PersonRow[] = Array.from({ length: 89 }, (_, index) => {
  const person = named(students.length + index);
  return { ...person, email: emailAt('posta', person), work_place: '', job: trades[index % trades.length] };
});

function listed(words: string): string[] {
  return words.trim().split(/,\s+/);
}
