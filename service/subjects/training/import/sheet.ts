import { WorkBook, read, utils } from '@e965/xlsx';

import { refuse } from '../../../requests/refusal';

/** What may stand in a column. */
export interface SheetColumn {
  key: string;
  /** By any of these heads it is known. The first one is told to people. */
  heads: readonly string[];
  required?: boolean;
}

export interface SheetRow {
  /** As spreadsheets count: the first one is 1. */
  line: number;
  /** By the key of the column. Nothing in columns that the sheet doesn't have, "" where a cell is empty. */
  cells: Readonly<Record<string, unknown>>;
}

type RawRow = Record<string, unknown> & { __rowNum__: number };

/** Settings are the fields of the form that went with the sheet. */
export function sheetRows(
  content: Uint8Array,
  { sheet, heads_row = 1 }: Record<string, unknown>,
  columns: readonly SheetColumn[],
): SheetRow[] {
  const rows = utils.sheet_to_json<RawRow>(worksheet(workbookOf(content), sheet), { header: 'A' });
  const line = ({ __rowNum__ }: RawRow) => __rowNum__ + 1;
  const heads = Object.entries(rows.find((row) => line(row) === Number(heads_row)) ?? {});
  const filled = rows.filter((row) => line(row) > Number(heads_row));
  if (filled.length === 0) {
    refuse('Questo foglio non ha righe sotto le intestazioni.', 'This sheet has no rows below the headings.');
  }
  const found = columns.map(({ key, heads: known, required }) => {
    const names = known.map(plain);
    const [letter] = heads.find(([, head]) => names.includes(plain(head))) ?? [];
    return { key, letter, isMissing: required === true && letter === undefined, name: known[0] };
  });
  const missing = found.filter(({ isMissing }) => isMissing).map(({ name }) => name);
  if (missing.length > 0) {
    refuse(
      `Colonne mancanti in questo foglio: ${quoted(missing, '«»')}.`,
      `Columns missing from this sheet: ${quoted(missing, '“”')}.`,
    );
  }
  const columnsThere = found.flatMap(({ key, letter }) => (letter === undefined ? [] : [{ key, letter }]));
  return filled.map((row) => ({
    line: line(row),
    cells: Object.fromEntries(columnsThere.map(({ key, letter }) => [key, row[letter] ?? ''])),
  }));
}

/** Names the first lines, so that many can be mended at once. */
export function checkNone(faulty: readonly SheetRow[], it: string, en: string): void {
  if (faulty.length > 0) {
    const shown = faulty.slice(0, 10).map(({ line }) => line);
    const further = faulty.length - shown.length;
    const [righe, rows] = faulty.length === 1 ? ['Riga', 'Row'] : ['Righe', 'Rows'];
    refuse(
      `${it} ${righe} ${shown.join(', ')}${further > 0 ? ` e altre ${further}` : ''}.`,
      `${en} ${rows} ${shown.join(', ')}${further > 0 ? ` and ${further} more` : ''}.`,
    );
  }
}

/** The library takes any text for a sheet: the first bytes tell archives, as .xlsx is one, and the older .xls. */
function workbookOf(content: Uint8Array): WorkBook {
  const begin = Buffer.from(content.subarray(0, 4)).toString('hex');
  try {
    if (['504b0304', 'd0cf11e0'].includes(begin)) {
      return read(content, { type: 'array', dense: true });
    }
  } catch {
    // It is of another kind after all, broken, or has a password.
  }
  return refuse(
    'Impossibile leggere questo file come foglio di calcolo. Salvalo come .xlsx o .xls, senza password.',
    "This file can't be read as a spreadsheet. Save it as .xlsx or .xls, without a password.",
  );
}

function worksheet({ SheetNames, Sheets }: WorkBook, wanted: unknown) {
  const name = plain(wanted) ? SheetNames.find((one) => plain(one) === plain(wanted)) : SheetNames[0];
  return name === undefined
    ? refuse(
        `Questo file non contiene il foglio «${wanted}». Fogli disponibili: ${quoted(SheetNames, '«»')}.`,
        `This file has no worksheet “${wanted}”. Available worksheets: ${quoted(SheetNames, '“”')}.`,
      )
    : Sheets[name];
}

const plain = (text: unknown): string =>
  String(text ?? '')
    .trim()
    .toLowerCase();

const quoted = (names: readonly string[], [open, close]: string): string =>
  names.map((name) => `${open}${name}${close}`).join(', ');
