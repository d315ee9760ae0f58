const HOUR = 3_600_000;

const zone = new Intl.DateTimeFormat('sv-SE', {
  dateStyle: 'short',
  timeStyle: 'medium',
  timeZone: 'Europe/Rome',
});

/** By how much the clock is ahead of UTC in each hour. To ask a zone takes far longer than to remember what it said. */
const known = new Map<number, number>();

function aheadAt(instant: number): number {
  const hour = Math.floor(instant / HOUR);
  const ahead = known.get(hour) ?? countedAsUtc(zone.format(hour * HOUR)) - hour * HOUR;
  known.set(hour, ahead);
  return ahead;
}

const countedAsUtc = (clock: string): number => Date.parse(`${clock.replace(' ', 'T')}Z`);

/** Points in time are kept and told as the wall clock of the service's zone: "2026-03-09 14:30:00". */
export const wallClock = (instant: number): string =>
  new Date(instant + aheadAt(instant)).toISOString().slice(0, 19).replace('T', ' ');

/** When the wall clock shows that. */
export const instantOf = (clock: string): number => instantShown(countedAsUtc(clock));

/** The same for what it shows, counted as if it were UTC. */
export function instantShown(shown: number): number {
  // Close enough to know on which side of a change of the clocks it lies.
  const near = shown - aheadAt(shown);
  return shown - aheadAt(near);
}
