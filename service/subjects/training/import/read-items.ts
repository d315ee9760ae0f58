/*
 * Turns the rows of a sheet into complete sets of texts, each paired with the stored item that it
 * describes, if there is one. Cells are first cleaned and checked field by field, then rows are
 * matched by Id or identity, and last the merged rows are checked against each other and against
 * the registry. Each check refuses the whole sheet, so callers get either all rows or none.
 */
import type { StoredRegistry, StoredRegistryItem } from '../data';
import {
  ItemField,
  ItemTexts,
  cleanedText,
  fieldsOf,
  hasTaxCodes,
  identityField,
  identityOf,
  itemsByIdentity,
  textsOf,
} from '../item-fields';
import { SheetRow, checkNone, sheetRows } from './sheet';

/** A row of the sheet. `item` is absent if the row describes a new one. */
interface ItemRow extends SheetRow {
  /**
   * Holds every field of the registry, with `''` for those that neither the sheet nor the stored
   * item fills.
   */
  texts: ItemTexts;
  item?: StoredRegistryItem;
}

/** Returns all texts that each item will have. Fields without a column in the sheet keep their values. */
export function readItems(
  registry: StoredRegistry,
  items: readonly StoredRegistryItem[],
  content: Uint8Array,
  settings: Record<string, unknown>,
): ItemRow[] {
  const fields = fieldsOf(registry);
  const rows = sheetRows(content, settings, [
    ...fields.map(({ model, label, required }) => ({ key: model, heads: [label, model], required })),
    // Things are identified by title. With an Id column, a sheet can change the title, too.
    ...(hasTaxCodes(registry) ? [] : [{ key: 'id', heads: ['Id'] }]),
  ]);
  // The keys are text because a cell may hold the Id as a number or as text.
  const byId = new Map(items.map((item) => [String(item.id), item]));
  checkNone(
    rows.filter(({ cells }) => cells.id && !byId.has(String(cells.id))),
    'Questo Id non è in archivio.',
    "This Id isn't in the registry.",
  );
  const byIdentity = itemsByIdentity(registry, items);
  // Gives new items a value for fields whose column is optional and absent from the sheet.
  const blank = Object.fromEntries(fields.map(({ model }) => [model, '']));
  const read = checkedTexts(rows, fields).map(({ texts, ...row }) => {
    // The Id wins over the title, which is what lets a row rename an item. Without an Id, the row
    // is matched by identity, and if that fails too it describes a new item.
    const item = byId.get(String(row.cells.id)) ?? byIdentity.get(identityOf(registry, texts));
    // Later spreads win: a cell replaces the stored text even if it is empty, while a field
    // without a column keeps the stored one.
    return { ...row, item, texts: { ...blank, ...(item && textsOf(item)), ...texts } };
  });

  const { label } = identityField(registry);
  const isTaken = ({ item, texts }: ItemRow) => {
    // The owner is looked up among the stored identities. A row that renames item 5 to the title
    // of item 6 is refused, even if another row gives item 6 a new title.
    const owner = byIdentity.get(identityOf(registry, texts));
    return owner !== undefined && owner !== item;
  };
  checkNone(
    repeated(read, ({ texts }) => identityOf(registry, texts)),
    `«${label}» si ripete.`,
    `“${label}” is repeated.`,
  );
  // Two rows can have the same Id but different titles, which the check above lets through. New
  // rows are left out, since they would all share the key `undefined`.
  checkNone(
    repeated(
      read.filter(({ item }) => item),
      ({ item }) => item,
    ),
    '«Id» si ripete.',
    '“Id” is repeated.',
  );
  checkNone(
    read.filter(isTaken),
    `«${label}» appartiene già a un'altra voce.`,
    `“${label}” already belongs to another item.`,
  );
  return read;
}

/**
 * Returns the second and later rows with a key, not the first: for the keys a, b, a it returns the
 * third row.
 */
function repeated<Row>(rows: readonly Row[], keyOf: (row: Row) => unknown): Row[] {
  const seen = new Set();
  return rows.filter((row) => {
    const isRepeated = seen.has(keyOf(row));
    seen.add(keyOf(row));
    return isRepeated;
  });
}

function checkedTexts(rows: readonly SheetRow[], fields: readonly ItemField[]) {
  const read = rows.map((row) => ({ ...row, texts: textsIn(row, fields) }));
  for (const { model, label, required } of fields) {
    // `model in texts` tells a column that is absent from a date that couldn't be read: both give
    // `undefined`, but only the second is a fault.
    const rowsWith = (text: unknown) => read.filter(({ texts }) => model in texts && texts[model] === text);
    checkNone(required ? rowsWith('') : [], `Manca «${label}».`, `“${label}” is missing.`);
    checkNone(rowsWith(undefined), `«${label}» non è una data valida.`, `“${label}” isn't a valid date.`);
  }
  return read as (SheetRow & { texts: ItemTexts })[];
}

const textsIn = ({ cells }: SheetRow, fields: readonly ItemField[]) =>
  Object.fromEntries(
    fields
      .filter(({ model }) => model in cells)
      .map((field) => {
        const cell = cells[field.model];
        // A date cell may arrive as a number, for example 25569 for 1970-01-01. Dates typed as
        // text go through `cleanedText` instead.
        const isSerial = field.type === 'date' && typeof cell === 'number';
        return [field.model, isSerial ? dayOfSerial(cell) : cleanedText(field, cell)];
      }),
  );

/** Spreadsheets store a date as the number of days since 30 December 1899. */
const dayOfSerial = (days: number): string =>
  new Date(Date.UTC(1899, 11, 30) + days * 86_400_000).toISOString().slice(0, 10);
