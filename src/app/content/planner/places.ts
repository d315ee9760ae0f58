/** Height of an event with one line of text, measured in minutes of the calendar. */
export const LINE_MINUTES = 30;

/** How far a short event may be moved down, in minutes, so that it doesn't cover the title of an earlier event. */
const MAX_SHIFT = 2 * LINE_MINUTES;

/** Latest minute of the day at which an event is drawn, so that its title fits in before midnight. */
const LATEST_START = 24 * 60 - LINE_MINUTES;

interface Span {
  from: number;
  to: number;
}

/**
 * Area of a day in which an event is drawn. `from` and `to` are minutes after midnight. Several events share an area if
 * their titles don't all fit.
 */
export interface Place<Item> extends Span {
  items: Item[];
  /** End of the part that isn't covered by the next event, in minutes after midnight. */
  free: number;
  /** Index among the `columns` in which simultaneous events stand side by side. */
  column: number;
  columns: number;
  /** Number of steps by which the left edge is indented, so that earlier events behind this one stay visible. */
  depth: number;
}

/**
 * Arranges the events of a day. Up to `maxColumns` simultaneous events stand side by side. Any further event is drawn
 * over an earlier one, below its title. If there is no room for that, the two share an area.
 */
export function placesOf<Item extends Span>(items: readonly Item[], maxColumns: number): Place<Item>[] {
  type DrawnEvents = Pick<Place<Item>, 'items' | 'from' | 'to' | 'depth'>;
  const groups: DrawnEvents[][][] = [];

  for (const item of [...items].sort((one, other) => one.from - other.from || other.to - one.to)) {
    const start = Math.min(item.from, LATEST_START);
    const isStillRunning = ({ to }: DrawnEvents) => to > start;
    if (!groups.at(-1)?.some((column) => column.some(isStillRunning))) {
      groups.push([]);
    }
    const columns = groups.at(-1)!;
    let column = columns.find((each) => !each.some(isStillRunning));
    if (!column && columns.length < maxColumns) {
      columns.push((column = []));
    }
    column ??= columns.reduce((best, each) => (each.at(-1)!.from < best.at(-1)!.from ? each : best));
    const last = column.at(-1);
    const from = Math.max(start, last ? last.from + LINE_MINUTES : 0);
    if (last && from > Math.min(LATEST_START, Math.max(start + MAX_SHIFT, item.to - LINE_MINUTES))) {
      last.items.push(item);
      last.to = Math.max(last.to, item.to);
    } else {
      const behind = column.filter(({ to }) => to > from).map(({ depth }) => depth + 1);
      column.push({
        items: [item],
        from,
        to: Math.max(item.to, from + LINE_MINUTES),
        depth: Math.max(0, ...behind),
      });
    }
  }

  return groups
    .flatMap((columns) =>
      columns.flatMap((places, column) =>
        places.map((place, index) => ({
          ...place,
          free: Math.min(place.to, places[index + 1]?.from ?? place.to),
          column,
          columns: columns.length,
        })),
      ),
    )
    .sort((one, other) => one.from - other.from);
}
