import { WorkBook, read, utils } from '@e965/xlsx';

import { refuse } from '../../../requests/refusal';

/** A column that a sheet may have. */
export interface SheetColumn {
  key: string;
  /** Headings that identify the column. Messages to the user name the first one. */
  heads: readonly string[];
  required?: boolean;
}

export interface SheetRow {
  /** Row number as spreadsheets show it: the first row is 1. */
  line: number;
  /** Cells by the `key` of their column: `''` if the cell is empty, absent if the sheet lacks the column. */
  cells: Readonly<Record<string, unknown>>;
}

type RawRow = Record<string, unknown> & { __rowNum__: number };

/** Reads the rows below the headings. The second parameter holds the fields of the import form. */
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

/**
 * Refuses the sheet if any rows are faulty. The message lists up to ten of them, so that the user can correct several
 * at once.
 */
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

/**
 * The library reads any text as a sheet. Therefore accept only files that begin like a zip archive (.xlsx) or like an
 * .xls file.
 */
function workbookOf(content: Uint8Array): WorkBook {
  const fileSignature = Buffer.from(content.subarray(0, 4)).toString('hex');
  try {
    if (['504b0304', 'd0cf11e0'].includes(fileSignature)) {
      return read(content, { type: 'array', dense: true });
    }
  } catch {
    // The file is broken, has a password, or is an archive of another kind.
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
