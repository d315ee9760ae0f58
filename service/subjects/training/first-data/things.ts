/*
 * Builds the seed items for two registries of things, a villa's art collection and the parts of a
 * building site. Art pieces are put together from picked words, while building parts come from a
 * fixed list and get role, place and date from their position. Both put the whole title into
 * `first_name` and leave `last_name` empty.
 */
import { entries, many } from '../../../data/many';
import type { StoredRegistryItem } from '../data';

type Item = Omit<StoredRegistryItem, 'id' | 'boxId'>;

const works = ['Vetrata', 'Cartone', 'Lunetta', 'Bozzetto', 'Frammento'];

/**
 * Each entry continues one of `works`, as in "Vetrata con i pavoni". There are 65 combinations for
 * 60 pieces, and nothing here keeps two pieces from sharing a title.
 */
const subjects = entries(`
  dell’Annunciazione, di San Giorgio, delle quattro stagioni, con i pavoni, dei mestieri, della musica, con gli olmi,
  del lago, della vendemmia, con la barca, dei dodici mesi, della torre, con il melograno`);

const authors = ['Bottega Quadrelli', 'Ignoto lombardo', 'Teresa Baroni', 'Giovanni Solari'];
const techniques = ['Vetro a piombo', 'Grisaglia', 'Tempera su carta'];
/**
 * "Foresteria" has to stay out of this list: `sheets.ts` writes it into some rows so that they
 * differ from the stored items.
 */
const rooms = [
  'Salone',
  'Scalone',
  'Cappella',
  'Veranda',
  'Deposito',
  'Biblioteca',
  'Laboratorio di restauro',
];

/** The art collection of a villa. */
export const artPieces = ({ roleIds }: { roleIds: readonly number[] }): Item[] =>
  many(60, (pick) => ({
    first_name: `${pick(works)} ${pick(subjects)}`,
    last_name: '',
    roleIds: [pick(roleIds)],
    texts: { author: pick(authors), technique: pick(techniques), room: pick(rooms) },
  }));

/** Parts of a barn that is being converted into a library. */
export const buildingParts = ({ roleIds }: { roleIds: readonly number[] }): Item[] =>
  entries(`
    Capriate, Copertura, Solaio del fienile, Scala in ferro, Sala di lettura, Deposito dei libri, Portico, Impianto
    elettrico, Riscaldamento, Facciata sud, Facciata nord, Cortile, Pozzo, Parcheggio delle biciclette`).map(
    (first_name, index) => ({
      first_name,
      last_name: '',
      roleIds: [roleIds[index % roleIds.length]],
      texts: {
        place: index % 3 ? 'Fienile' : 'Stalla',
        ends_on: `2027-${String(1 + (index % 12)).padStart(2, '0')}-15`,
      },
    }),
  );
