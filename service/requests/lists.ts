/** What a list may be asked for. Numbers may arrive as text. */
export interface ListRequest {
  order_by?: unknown;
  open_search?: unknown;
  page_number?: unknown;
  per_page?: unknown;
}

interface Listed {
  id: number;
  name: string;
  surname?: string;
}

/** Sorted and searched. Ids grow with time, so that they tell the order of creation. */
export function arranged<Entry extends Listed>(entries: readonly Entry[], request: ListRequest): Entry[] {
  const searched = String(request.open_search ?? '')
    .trim()
    .toLowerCase()
    .split(/\s+/);
  // Some say the surname first.
  const found = entries.filter((entry) => {
    const text = searchedText(entry);
    return searched.every((word) => text.includes(word));
  });
  const compare = comparisons[String(request.order_by || 'datelast')];
  return compare ? found.sort(compare) : found;
}

/** Without a page size the whole list. */
export function pageOf<Entry>(entries: readonly Entry[], request: ListRequest): Entry[] {
  const size = Number(request.per_page) || entries.length;
  const start = (pageNumber(request) - 1) * size;
  return entries.slice(start, start + size);
}

export const pageNumber = ({ page_number }: ListRequest): number => Number(page_number) || 1;

const words = new Intl.Collator('it');
const byName = (one: Listed, other: Listed) => words.compare(fullName(one), fullName(other));
const fullName = ({ name, surname = '' }: Listed) => `${name} ${surname}`;

const comparisons: Record<string, ((one: Listed, other: Listed) => number) | undefined> = {
  asc: byName,
  desc: (one, other) => byName(other, one),
  datefirst: (one, other) => one.id - other.id,
  datelast: (one, other) => other.id - one.id,
};

function searchedText(entry: Listed & { descr?: string }): string {
  return [entry.name, entry.surname, entry.descr].join(' ').toLowerCase();
}
