import type { StoredJob } from './data';
import { switchOf } from './pairs';
import { operationWith } from './workshop';

/** Formats a duration, such as "8:20:00". */
export function lengthText(seconds: number): string {
  const whole = Math.round(seconds);
  const [minutes, rest] = [Math.floor(whole / 60) % 60, whole % 60].map((part) =>
    String(part).padStart(2, '0'),
  );
  return `${Math.floor(whole / 3600)}:${minutes}:${rest}`;
}

/**
 * Whether a record counts as working time of an operator. "On" and "off" records don't, only the job made from them.
 */
export const isWork = (job: StoredJob): boolean =>
  job.type === 'user' && !switchOf(job) && !operationWith.get(job.operationId)?.isTest;

/** In milliseconds since 1970. */
export interface Span {
  readonly start: number;
  readonly end: number;
}

export const spanOf = ({ start, duration }: StoredJob): Span => ({ start, end: start + duration * 1000 });

/** Returns how many seconds each span adds to the ones before it. `spans` must be sorted by start. */
export function ownSeconds(spans: readonly Span[]): number[] {
  let until = 0;
  return spans.map(({ start, end }) => {
    const own = Math.max(0, end - Math.max(start, until)) / 1000;
    until = Math.max(until, end);
    return own;
  });
}

export const sum = (numbers: readonly number[]): number => numbers.reduce((all, one) => all + one, 0);

/** Returns the total length, in which overlapping time counts once. */
export const clockSeconds = (spans: readonly Span[]): number =>
  sum(ownSeconds(spans.toSorted((one, other) => one.start - other.start)));
