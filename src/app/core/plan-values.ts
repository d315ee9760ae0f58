import { readTime, toIsoText } from './dates';
import type { FieldLabels } from './field-labels';
import { mergeChanges } from './merge-changes';

/** The editable fields of a task or an event. Times are in ISO format; missing ones are `''`. */
export type PlanValues = Record<'title' | 'description' | 'start' | 'end', string>;

/** Converts `start` and `end` from the service's format to ISO format. */
export const planValues = (title: string, description: string, start: string, end: string): PlanValues => ({
  title,
  description,
  start: toIsoText(readTime(start)),
  end: toIsoText(readTime(end)),
});

export const eventLabels: FieldLabels<PlanValues> = {
  title: 'PHRASE.ADD_TITLE',
  description: 'NOUNS.DESCRIPTION',
  start: 'MISC.START',
  end: 'MISC.END',
};

/**
 * Merges the user's changes to a task or an event with changes that others have saved since it was loaded. Start and end
 * count as one value: a start of one user and an end of another may be in the wrong order.
 */
export const mergePlanChanges = <Values extends PlanValues>(
  before: Values,
  after: Values,
  now: PlanValues,
): Values => mergeChanges(before, after, now as Values, [['start', 'end']]);
