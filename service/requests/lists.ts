/** What a list may be asked for. Cards are ordered by a word, tables by a column. Numbers may arrive as text. */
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
  /** What a search looks through. Absent: names and descriptions. */
  texts?: (row: Row) => readonly unknown[];
  /** What a column is ordered by, where the row has no such field. */
  columns?: Record<string, (row: Row) => unknown>;
  /** By the name that asks for it. A filter without a value keeps nothing out. */
  filters?: Record<string, (row: Row, wanted: string) => boolean>;
}

/** The page that was asked for, and how many rows there are on all pages. */
export function listed<Row extends object>(
  rows: readonly Row[],
  request: ListRequest,
  { texts = namesOf, columns = {}, filters = {} }: ListRules<Row> = {},
): { rows: Row[]; total: number } {
  const given = Object.entries(request).filter(([name, value]) => value && Object.hasOwn(filters, name));
  const words = String(request.open_search ?? '')
    .toLowerCase()
    .split(/\s+/)
    .filter(Boolean);
  const found = rows.filter(
    (row) => given.every(([name, value]) => filters[name](row, String(value))) && holds(texts, row, words),
  );
  const [column, direction] = orderOf(request);
  if (column) {
    const valueOf = columns[column] ?? ((row: Row) => row[column as keyof Row]);
    const sign = direction === 'desc' ? -1 : 1;
    found.sort((one, other) => sign * compare(valueOf(one), valueOf(other)));
  }
  return { rows: pageOf(found, request), total: found.length };
}

/** Without a page size the whole list. */
export function pageOf<Row>(rows: readonly Row[], request: ListRequest): Row[] {
  const size = Number(request.per_page) || rows.length;
  const start = ((Number(request.page_number ?? request.page) || 1) - 1) * size;
  return rows.slice(start, start + size);
}

/** Some lists tell their total with the first page alone, and are bare on all others. */
export const firstWithTotal = <Entry>(data: Entry[], total: number, { page_number }: ListRequest) =>
  Number(page_number) === 1 ? { data, total } : data;

/** Ids grow with time, so that they tell the order of creation. */
const orders: Record<string, [column: string, direction: string] | undefined> = {
  asc: ['name', 'asc'],
  desc: ['name', 'desc'],
  datefirst: ['id', 'asc'],
  datelast: ['id', 'desc'],
};

/** Any other word leaves the rows as they stand. */
const orderOf = ({ sort, order, order_by }: ListRequest) =>
  sort ? [String(sort), String(order)] : (orders[String(order_by || 'datelast')] ?? []);

const collator = new Intl.Collator('it');

const compare = (one: unknown, other: unknown): number =>
  typeof one === 'number' && typeof other === 'number'
    ? one - other
    : collator.compare(String(one ?? ''), String(other ?? ''));

/** Some say the surname first: each word may stand anywhere. */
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
