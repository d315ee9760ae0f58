import { besideOthers } from './beside-others';
import { readTime } from './dates';

/** What a plan says, with its times as the service wants to be told of them. Those that it lacks are ''. */
export type PlanWords = Record<'title' | 'description' | 'start' | 'end', string>;

/** As the service tells of it. */
export const planWords = (title: string, description: string, start: string, end: string): PlanWords => ({
  title,
  description,
  start: start && readTime(start).toISOString(),
  end: end && readTime(end).toISOString(),
});

/** What to save of a plan that others may have changed since it was read. */
export function planBesideOthers(before: PlanWords, after: PlanWords, now: PlanWords): PlanWords {
  // One of them alone, beside the other that somebody has moved, might end before it starts.
  const { start, end } = after.start === before.start && after.end === before.end ? now : after;
  return { ...besideOthers(before, after, now), start, end };
}
