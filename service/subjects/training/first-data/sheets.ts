import { utils, write } from '@e965/xlsx';

import { fieldsOf, hasTaxCodes, textsOf } from '../item-fields';
import { visitors } from './people';
import { firstRegistries, firstRegistryItems } from './registries';

type Row = Record<string, unknown>;

const [SCHOOL, DRIVERS, WINDOWS, BUILDING] = [501, 2802, 2602, 702];

/**
 * Sheets for trying out the import, by file name. They are generated from the seed data, so that they always match it.
 */
export const sheetsToTry: Record<string, () => Uint8Array> = {
  'rinnovi.xlsx': () =>
    workbook(
      withOtherText(rowsOf(DRIVERS).slice(0, 2_880), 'Reparto', 'Turno di notte', 12).concat(
        newPeople(DRIVERS, 120),
      ),
    ),
  'corso-antincendio.xlsx': () =>
    workbook(
      withOtherText(rowsOf(SCHOOL).slice(4), 'Azienda', 'Panificio Alba', 50).concat(newPeople(SCHOOL, 6)),
    ),
  'vetrate.xls': () =>
    workbook(
      [...withOtherText(rowsOf(WINDOWS).slice(3), 'Sala', 'Foresteria', 11), ...newWorks],
      'Anagrafica',
      'biff8',
    ),
  'cascina-rosa.xlsx': () =>
    workbook([...withOtherText(rowsOf(BUILDING).slice(1), 'Luogo', 'Cortile', 5), { Titolo: 'Fontana' }]),
  'mansioni.xlsx': () => workbook(rolesOf('Mansione', 'MANSIONE', 40), 'Mansioni'),
  'gruppi.xlsx': () => workbook(rolesOf('Gruppo', 'GROUP', 20), 'Gruppi'),

  'senza-colonna.xlsx': () =>
    workbook(rowsOf(SCHOOL).map(({ Cognome, Nome, Azienda }) => ({ Cognome, Nome, Azienda }))),
  'campo-vuoto.xlsx': () => workbook(withOtherText(rowsOf(SCHOOL), 'Cognome', '', 90)),
  'doppioni.xlsx': () => workbook([...rowsOf(SCHOOL), ...rowsOf(SCHOOL).slice(7, 9)]),
  'altro-foglio.xlsx': () => workbook(rowsOf(SCHOOL), 'Foglio1'),
  'vuoto.xlsx': () => workbook([]),
  'non-un-foglio.xlsx': () => new TextEncoder().encode('Cognome e nome li porto domani.'),
};

/** The current items of a registry, as rows of a sheet. */
const rowsOf = (wanted: number): Row[] =>
  firstRegistryItems()
    .filter(({ boxId, hasLeft }) => boxId === wanted && !hasLeft)
    .map((item) => ({
      ...(hasTaxCodes(registryOf(wanted)) ? {} : { Id: item.id }),
      ...rowFor(wanted, item),
    }));

function rowFor(boxId: number, item: Parameters<typeof textsOf>[0]): Row {
  const texts = textsOf(item);
  return Object.fromEntries(
    fieldsOf(registryOf(boxId)).map(({ model, label, type }) => [
      label,
      type === 'date' && texts[model] ? new Date(texts[model]) : texts[model],
    ]),
  );
}

const registryOf = (wanted: number) => firstRegistries().find(({ boxId }) => boxId === wanted)!;

/** Replaces the text of one column in every n-th row. */
const withOtherText = (rows: Row[], head: string, text: string, every: number): Row[] =>
  rows.map((row, index) => (index % every === 3 ? { ...row, [head]: text } : row));

/**
 * People who aren't in any registry yet: `visitors` always generates the same people, and registries use at most the
 * first 5,000.
 */
const newPeople = (boxId: number, count: number): Row[] =>
  visitors(5_000 + count, { roleIds: [0] })
    .slice(5_000)
    .map((item) => rowFor(boxId, item));

const newWorks: Row[] = ['Vetrata della cucina', 'Bozzetto con la gazza', 'Cartone del temporale'].map(
  (Titolo) => ({
    Titolo,
    Autore: 'Ignoto lombardo',
  }),
);

/** Rows of a sheet that assigns roles to people. Each person gets the next role of the registry. */
function rolesOf(head: string, wanted: 'MANSIONE' | 'GROUP', count: number): Row[] {
  const roles = registryOf(SCHOOL).listMansione.filter(({ type }) => type === wanted);
  return rowsOf(SCHOOL)
    .slice(0, count)
    .map((row, index) => ({
      'Codice fiscale': row['Codice fiscale'],
      Nome: `${row.Cognome} ${row.Nome}`,
      [head]: roles[index % roles.length].title,
    }));
}

function workbook(rows: Row[], name = 'Anagrafica', bookType: 'xlsx' | 'biff8' = 'xlsx'): Uint8Array {
  const book = utils.book_new();
  const header = rows.length > 0 ? undefined : ['Cognome', 'Nome', 'Codice fiscale'];
  utils.book_append_sheet(book, utils.json_to_sheet(rows, { UTC: true, header }), name);
  return write(book, { type: 'buffer', bookType, compression: true });
}
