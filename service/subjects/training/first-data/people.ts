/*
 * Builds the seed items for registries of people, still without the ids that the registry code
 * adds. `visitors` combines picked names, companies and departments with values worked out from
 * the index, such as contracts, hiring dates and who has left. `colleagues` instead maps people
 * from the seed list of persons who work at one joinery. Both pass the names and the index to
 * `taxCode`, which relies on the index to keep the codes within one list apart.
 */
import { entries, many } from '../../../data/many';
import { names, surnames } from '../../people/first-data/crowd';
import { firstPeople } from '../../people/first-data/people';
import type { StoredRegistryItem } from '../data';
import { yearsLater } from '../years-later';

type Item = Omit<StoredRegistryItem, 'id' | 'boxId'>;

/** Together with `surnames` and `names`, enough for 5,000 different names. */
const furtherSurnames = entries(`
  Acerbis, Airoldi, Amboni, Arnoldi, Artifoni, Arzuffi, Azzola, Baggi, Balduzzi, Baldis, Benedetti, Bergamelli,
  Bianchi, Bolis, Bosatelli, Breda, Brembilla, Bugini, Burini, Calvi, Capelli, Carrara, Casari, Castelli, Cavagna,
  Ceruti, Chiesa, Colleoni, Cornolti, Crotti, Dolci, Epis, Fassi, Filisetti, Finazzi, Fiorentini, Frosio, Fumagalli,
  Galbiati, Gandolfi, Gelmi, Gervasoni, Giupponi, Gualandris, Guerini, Hoxha, Imberti, Lanfranchi, Lazzaroni, Lecchi,
  Licini, Lorenzi, Losa, Magni, Mangili, Marchesi, Masserini, Medici, Micheli, Morotti, Mora, Nicoli, Ongaro, Oberti,
  Pagani, Patelli, Persico, Pezzotta, Pizzigalli, Poli, Quarti, Ranica, Roncalli, Rottoli, Ruggeri, Sangalli, Singh,
  Togni`);

const allSurnames = [...surnames, ...furtherSurnames];

/**
 * `sheets.ts` writes "Panificio Alba" into this column of a sheet for trying out the import. That
 * name has to stay out of this list, or some of the replaced rows could equal the stored ones.
 */
const companies = entries(`
  Ferramenta Bonetti, Supermercati Sole, Cartiera del Serio, Officine Gritti, Salumi Ravasio, Tessitura Nava,
  Trasporti Algeri, Vivai Longhi, Molino Vecchio, Edilizia Orobica, Lavanderia Lampo`);

const departments = entries('R&D #1, Magazzino, Produzione, Vendite, Spedizioni, Uffici, Manutenzione');

interface Around {
  /**
   * Must not be empty: `colleagues` takes `index % roleIds.length`, which is NaN for a length of 0
   * and gives an undefined role id. With three roles, the people get the first, second, third,
   * first and so on.
   */
  roleIds: readonly number[];
}

/** People from many different companies. */
export const visitors = (count: number, { roleIds }: Around): Item[] =>
  many(count, (pick, index) => {
    // Both names are held in constants because the tax code has to be built from the same ones
    // that the item shows.
    const { name: first_name } = pick(names);
    const last_name = pick(allSurnames);
    return {
      first_name,
      last_name,
      contracts: index % 41 === 5 ? [1, 2] : [index % 23 === 7 ? 1 : 2],
      hasLeft: index % 37 === 11,
      roleIds: index % 5 === 3 ? [] : [pick(roleIds)],
      texts: {
        tax_code: taxCode(last_name, first_name, index),
        company: pick(companies),
        department: pick(departments),
        hired_on: yearsLater(`2026-${String(1 + (index % 12)).padStart(2, '0')}-01`, -(index % 31)),
        badge: String(10_001 + index),
      },
    };
  });

/** Employees of the joinery "Ferri Arredi". */
export const colleagues = ({ roleIds }: Around): Item[] =>
  firstPeople()
    .filter(({ id, profile }) => id <= 30 && profile.work_place === 'Ferri Arredi')
    .map(({ name, surname, profile }, index) => ({
      first_name: name,
      last_name: surname,
      roleIds: [roleIds[index % roleIds.length]],
      texts: { tax_code: taxCode(surname, name, index), department: profile.work_position },
    }));

/** Returns an invented tax code in the Italian format, different for each person. */
export function taxCode(surname: string, name: string, index: number): string {
  const letters = (text: string) => {
    const plain = text.toUpperCase().replace(/[^A-Z]/g, '');
    // Consonants come first, then vowels, then X as filler, so there are always three letters:
    // "Rossi" gives RSS, "Anna" gives NNA and "Poli" gives PLO.
    return `${plain.replace(/[AEIOU]/g, '')}${plain.replace(/[^AEIOU]/g, '')}XX`.slice(0, 3);
  };
  // The four remainders, with the one for the last letter, repeat together only after 36,900
  // indexes, the least common multiple of 41, 12, 18 and 25. Up to that number, codes differ even
  // for people of the same name. Days stay between 10 and 27, so they have two digits and exist in
  // each month.
  const [year, month, day] = [60 + (index % 41), 'ABCDEHLMPRST'[index % 12], 10 + (index % 18)];
  // The year runs from 60 to 100, and 100 becomes "00". Index 40 gives year 00, month E and day
  // 14, so "00E14".
  const born = `${String(year % 100).padStart(2, '0')}${month}${day}`;
  return `${letters(surname)}${letters(name)}${born}A794${'ABCDEFGHIJKLMNOPQRSTUVWXYZ'[index % 25]}`;
}
