/*
 * Tests the calculation of a template's first task and the merging of changes by two users. The
 * dates run through `firstTask` with values built by `planned`, mainly around the end of a month,
 * a change of the clocks and a foreign time zone.
 */
import { ConflictError } from '../../../core/merge-changes';
import { TemplateValues, firstTask, mergeTemplateChanges, newValues } from './template-values';

/**
 * Swedish formatting gives `2016-07-10 09:00:00`, the form in which the table states its dates.
 */
const formatted = (time: Date) => time.toLocaleString('sv');

/**
 * `days` lists start day, start hour, end day and end hour. A `day` without an offset is read as
 * local time, and an empty one leaves `start_on` empty.
 */
const planned = (days: [string, string, string, string], day = '2016-07-09T21:15:00'): TemplateValues => {
  const [task_start_day, task_start_hour, task_end_day, task_end_hour] = days;
  const start_on = day && new Date(day).toISOString();
  return { ...newValues(), start_on, task_start_day, task_start_hour, task_end_day, task_end_hour };
};

// The end is counted from the start, not from the creation: with 31 and 31 days, 9 July leads to 9
// August and then to 9 September.
it.each([
  { days: ['1', '9', '0', '17'], start: '2016-07-10 09:00:00', end: '2016-07-10 17:00:00', isPossible: true },
  { days: ['1', '9', '0', '9'], start: '2016-07-10 09:00:00', end: '2016-07-10 09:00:00', isPossible: false },
  {
    days: ['31', '0', '31', '23'],
    start: '2016-08-09 00:00:00',
    end: '2016-09-09 23:00:00',
    isPossible: true,
  },
  // Daylight saving time ends between start and end. The hours stay the same.
  {
    days: ['1', '9', '1', '9'],
    day: '2026-10-23T08:00:00',
    start: '2026-10-24 09:00:00',
    end: '2026-10-25 09:00:00',
    isPossible: true,
  },
  // On this night clocks skip the hour from 2 to 3, so start and end coincide. The chosen hours are valid all the same.
  {
    days: ['1', '2', '0', '3'],
    day: '2027-03-27T08:00:00',
    start: '2027-03-28 03:00:00',
    end: '2027-03-28 03:00:00',
    isPossible: true,
  },
] as const)(
  'after $days the first task lasts from $start to $end',
  ({ days, day, start, end, isPossible }) => {
    const first = firstTask(planned([...days], day));
    expect([formatted(first.start), formatted(first.end), first.isPossible]).toEqual([
      start,
      end,
      isPossible,
    ]);
  },
);

it('counts days in the time zone of the template', () => {
  // In New York this is still 4 July.
  const values = { ...planned(['1', '9', '0', '17'], '2026-07-05T03:00:00Z'), timezone: 'America/New_York' };
  // 03:00 UTC is 23:00 on 4 July in New York, so one day later is 5 July. Counting from the UTC
  // date would give 6 July.
  expect(formatted(firstTask(values).start)).toBe('2026-07-05 09:00:00');
});

it('detects an impossible range even without a start date', () => {
  // `isPossible` depends on the chosen days and hours alone, so it doesn't matter that `firstTask`
  // counts from the current time here.
  expect(firstTask(planned(['1', '9', '0', '9'], '')).isPossible).toBe(false);
  expect(firstTask(planned(['1', '9', '0', '10'], '')).isPossible).toBe(true);
});

it('keeps changes by others, unless they concern the same unit of fields', () => {
  const group = { id: 1, name: 'Membri' };
  const before = { ...newValues(), name: 'Furgoni', groups: [group], assigned_to: '2' };
  // The group is a copy with equal content. It must not count as a change by the user, or the
  // result would not keep the empty `groups` of `now`.
  const after = { ...before, repeat_every: '3', groups: [{ ...group }] };
  const now = { ...before, name: 'Furgone', groups: [], assigned_to: '3' };
  expect(mergeTemplateChanges(before, after, now)).toEqual({ ...now, repeat_every: '3' });
  // Each user changed a different field, but `repeats` and `repeat_every` form one unit, so this
  // is a conflict.
  expect(() => mergeTemplateChanges(before, after, { ...now, repeats: 'WEEKLY', repeat_every: '4' })).toThrow(
    ConflictError,
  );
});
