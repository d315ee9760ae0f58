/**
 * Parameters of a list request. Cards are sorted by `order_by`, tables by the column `sort` in the direction `order`.
 * Numbers may arrive as text.
 */
export interface ListRequest {
  open_search?: unknown;
  order_by?: unknown;
  sort?: unknown;
  order?: unknown;
  page_number?: unknown;
  page?: unknown;
  per_page?: unknown;
}

interface ListRules<Row> {
  /** Texts of a row that are searched. Default: name, surname and description. */
  texts?: (row: Row) => readonly unknown[];
  /** Whether a single text has to contain the whole search. Otherwise, each word may be in another text. */
  isWhole?: boolean;
  /** Values to sort by, for columns that are not a field of the row. */
  columns?: Record<string, (row: Row) => unknown>;
  /** Filters by the name of their request parameter. A parameter without a value filters nothing. */
  filters?: Record<string, (row: Row, wanted: string) => boolean>;
}

/** Searches, filters and sorts the rows. Returns the requested page and the total over all pages. */
export function listed<Row extends object>(
  rows: readonly Row[],
  request: ListRequest,
  { texts = namesOf, isWhole, columns = {}, filters = {} }: ListRules<Row> = {},
): { rows: Row[]; total: number } {
  const given = Object.entries(request).filter(([name, value]) => value && Object.hasOwn(filters, name));
  const search = String(request.open_search ?? '').toLowerCase();
  const words = search.split(/\s+/).filter(Boolean);
  const isFound = (row: Row) =>
    isWhole
      ? texts(row).some((text) => String(text).toLowerCase().includes(search))
      : holds(texts, row, words);
  const found = rows.filter(
    (row) => given.every(([name, value]) => filters[name](row, String(value))) && isFound(row),
  );
  const [column, direction] = orderOf(request);
  if (column) {
    const valueOf = columns[column] ?? ((row: Row) => row[column as keyof Row]);
    const sign = direction === 'desc' ? -1 : 1;
    found.sort((one, other) => sign * compare(valueOf(one), valueOf(other)));
  }
  return { rows: pageOf(found, request), total: found.length };
}

/** Returns the requested page, or all rows if the request has no page size. */
export function pageOf<Row>(rows: readonly Row[], request: ListRequest): Row[] {
  const size = Number(request.per_page) || rows.length;
  const start = ((Number(request.page_number ?? request.page) || 1) - 1) * size;
  return rows.slice(start, start + size);
}

/** Reply of lists that send their total with the first page only. Further pages are a bare array. */
export const firstWithTotal = <Entry>(data: Entry[], total: number, { page_number }: ListRequest) =>
  Number(page_number) === 1 ? { data, total } : data;

/** Column and direction for each `order_by`. Ids grow with time, so sorting by id means sorting by creation. */
const orders: Record<string, [column: string, direction: string] | undefined> = {
  asc: ['name', 'asc'],
  desc: ['name', 'desc'],
  datefirst: ['id', 'asc'],
  datelast: ['id', 'desc'],
};

/** Returns nothing for an unknown `order_by`: the rows then keep their order. */
const orderOf = ({ sort, order, order_by }: ListRequest) =>
  sort ? [String(sort), String(order)] : (orders[String(order_by || 'datelast')] ?? []);

const collator = new Intl.Collator('it');

const compare = (one: unknown, other: unknown): number =>
  typeof one === 'number' && typeof other === 'number'
    ? one - other
    : collator.compare(String(one ?? ''), String(other ?? ''));

/** Whether the texts contain all words, in any order. Some users type the surname first. */
function holds<Row>(texts: (row: Row) => readonly unknown[], row: Row, words: readonly string[]): boolean {
  if (words.length === 0) {
    return true;
  }
  const text = texts(row).join(' ').toLowerCase();
  return words.every((word) => text.includes(word));
}

const namesOf = ({ name, surname, descr }: { name?: unknown; surname?: unknown; descr?: unknown }) => [
  name,
  surname,
  descr,
];
