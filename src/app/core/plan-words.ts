import { besideOthers } from './beside-others';
import { readTime } from './dates';

/** The editable fields of a task or an event. Times are in ISO format; missing ones are `''`. */
export type PlanWords = Record<'title' | 'description' | 'start' | 'end', string>;

/** Converts `start` and `end` from the service's format to ISO format. */
export const planWords = (title: string, description: string, start: string, end: string): PlanWords => ({
  title,
  description,
  start: start && readTime(start).toISOString(),
  end: end && readTime(end).toISOString(),
});

/** Merges the user's changes to a task or an event with changes that others have saved since it was loaded. */
export function planBesideOthers(before: PlanWords, after: PlanWords, now: PlanWords): PlanWords {
  // Take both times from the same version. A start of one user and an end of another may be in the wrong order.
  const { start, end } = after.start === before.start && after.end === before.end ? now : after;
  return { ...besideOthers(before, after, now), start, end };
}
