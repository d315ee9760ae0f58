/** In minutes of the day, what a line with a name takes among the hours. */
export const LINE = 30;

/** How long after the beginning of a short event its name may still stand. */
const FARTHEST = 2 * LINE;

/** So late a name can begin at most: below it the day is over. */
const LATEST = 24 * 60 - LINE;

interface Span {
  from: number;
  to: number;
}

/** Where one stands among the hours of a day, or several that have no room for their names. */
export interface Place<Item> extends Span {
  items: Item[];
  /** Until when nobody else's name covers it. */
  free: number;
  /** Among those side by side. */
  column: number;
  columns: number;
  /** How many go on behind it. */
  depth: number;
}

/**
 * Who stands beside whom on a day. At most so many stand side by side that each can be read; who comes next lies over
 * what goes on already, below its name. Of too many at a time the last ones share a place.
 */
export function placesOf<Item extends Span>(items: readonly Item[], most: number): Place<Item>[] {
  type Standing = Pick<Place<Item>, 'items' | 'from' | 'to' | 'depth'>;
  const groups: Standing[][][] = [];

  for (const item of [...items].sort((one, other) => one.from - other.from || other.to - one.to)) {
    const begin = Math.min(item.from, LATEST);
    const goesOn = ({ to }: Standing) => to > begin;
    if (!groups.at(-1)?.some((column) => column.some(goesOn))) {
      groups.push([]);
    }
    const columns = groups.at(-1)!;
    let column = columns.find((each) => !each.some(goesOn));
    if (!column && columns.length < most) {
      columns.push((column = []));
    }
    column ??= columns.reduce((best, each) => (each.at(-1)!.from < best.at(-1)!.from ? each : best));
    const last = column.at(-1);
    const from = Math.max(begin, last ? last.from + LINE : 0);
    if (last && from > Math.min(LATEST, Math.max(begin + FARTHEST, item.to - LINE))) {
      last.items.push(item);
      last.to = Math.max(last.to, item.to);
    } else {
      const behind = column.filter(({ to }) => to > from).map(({ depth }) => depth + 1);
      column.push({ items: [item], from, to: Math.max(item.to, from + LINE), depth: Math.max(0, ...behind) });
    }
  }

  return groups
    .flatMap((columns) =>
      columns.flatMap((places, column) =>
        places.map((place, at) => ({
          ...place,
          free: Math.min(place.to, places[at + 1]?.from ?? place.to),
          column,
          columns: columns.length,
        })),
      ),
    )
    .sort((one, other) => one.from - other.from);
}
