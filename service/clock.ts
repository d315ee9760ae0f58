const HOUR = 3_600_000;

const zone = new Intl.DateTimeFormat('sv-SE', {
  dateStyle: 'short',
  timeStyle: 'medium',
  timeZone: 'Europe/Rome',
});

/** UTC offset in milliseconds for each hour since 1970. Cached, because formatting with a time zone is slow. */
const offsets = new Map<number, number>();

function offsetAt(instant: number): number {
  const hour = Math.floor(instant / HOUR);
  const offset = offsets.get(hour) ?? parsedAsUtc(zone.format(hour * HOUR)) - hour * HOUR;
  offsets.set(hour, offset);
  return offset;
}

const parsedAsUtc = (clock: string): number => Date.parse(`${clock.replace(' ', 'T')}Z`);

/**
 * Formats a point in time as Italian local time, such as "2026-03-09 14:30:00". Records keep and send times in this
 * form.
 */
export const wallClock = (instant: number): string =>
  new Date(instant + offsetAt(instant)).toISOString().slice(0, 19).replace('T', ' ');

/** Converts a local time in the format of `wallClock` to milliseconds since 1970. */
export const instantOf = (clock: string): number => instantShown(parsedAsUtc(clock));

/**
 * Converts a local time to milliseconds since 1970. `shown` is the local time in milliseconds, parsed as if it were
 * UTC.
 */
export function instantShown(shown: number): number {
  // First guess, close enough to pick the right offset near a daylight-saving change.
  const near = shown - offsetAt(shown);
  return shown - offsetAt(near);
}
