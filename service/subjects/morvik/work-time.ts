import type { StoredJob } from './data';
import { switchOf } from './pairs';
import { operationWith } from './workshop';

/** "8:20:00" */
export function lengthText(seconds: number): string {
  const whole = Math.round(seconds);
  const [minutes, rest] = [Math.floor(whole / 60) % 60, whole % 60].map((part) =>
    String(part).padStart(2, '0'),
  );
  return `${Math.floor(whole / 3600)}:${minutes}:${rest}`;
}

/** Somebody's time. What only tells of a beginning or an end counts once it has become a job. */
export const isWork = (job: StoredJob): boolean =>
  job.type === 'user' && !switchOf(job) && !operationWith.get(job.operationId)?.isTest;

/** Instants. */
export interface Span {
  readonly start: number;
  readonly end: number;
}

export const spanOf = ({ start, duration }: StoredJob): Span => ({ start, end: start + duration * 1000 });

/** How many seconds each adds to those before it. They come in the order in which they began. */
export function ownSeconds(spans: readonly Span[]): number[] {
  let until = 0;
  return spans.map(({ start, end }) => {
    const own = Math.max(0, end - Math.max(start, until)) / 1000;
    until = Math.max(until, end);
    return own;
  });
}

export const sum = (numbers: readonly number[]): number => numbers.reduce((all, one) => all + one, 0);

/** As one counts by the clock: what was done at the same time counts once. */
export const clockSeconds = (spans: readonly Span[]): number =>
  sum(ownSeconds(spans.toSorted((one, other) => one.start - other.start)));
