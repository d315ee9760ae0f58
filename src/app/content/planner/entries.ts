import type { CalendarEvent } from 'angular-calendar';
import { addDays } from 'date-fns';

import type { Language } from '../../../contract/basics';
import type { PlannerEvent } from '../../../contract/planner';
import { formatClock, formatShortDay, readPeriod, startOfDay } from '../../core/dates';

/** An event as the calendar draws it. */
export interface Entry extends CalendarEvent {
  id: number;
  /** The end that people read. `end` is a moment earlier: an event until midnight is none of the next day's. */
  until?: Date;
  colour: string;
  event: PlannerEvent;
}

/** The theme has `--vn-event-1` and so on. */
const COLOURS = 5;

/** Sorted by their start. Neighbours in the service's list have different colours. */
export function entriesOf(events: readonly PlannerEvent[], untitled: string): Entry[] {
  return events
    .map((event, index) => {
      const { start, end: until } = readPeriod(event.start, event.end);
      // Some have no end, or one that cannot be.
      const lasts = until > start;
      return {
        id: event.id,
        start,
        end: lasts ? new Date(until.getTime() - 1) : undefined,
        until: lasts ? until : undefined,
        title: event.title || untitled,
        // What takes a day and more would cover all else, and what has no hour belongs to none.
        allDay: lasts
          ? until.getTime() >= new Date(start).setDate(start.getDate() + 1)
          : start.getTime() === startOfDay(start),
        colour: `var(--vn-event-${(index % COLOURS) + 1})`,
        event,
      };
    })
    .filter(({ start }) => !Number.isNaN(start.getTime()))
    .sort((one, other) => one.start.getTime() - other.start.getTime());
}

export const entriesWithin = (entries: readonly Entry[], from: Date, to: Date): Entry[] =>
  entries.filter(({ start, end = start }) => start <= to && end >= from);

/** An event on one of its days, in minutes after midnight. */
export interface Timed {
  entry: Entry;
  from: number;
  to: number;
}

/** What takes place among the hours of a day, by the clock on the wall. */
export function timedOn(date: Date, entries: readonly Entry[]): Timed[] {
  const next = addDays(date, 1);
  const minutesOf = (time: Date) =>
    time < date ? 0 : time >= next ? 24 * 60 : time.getHours() * 60 + time.getMinutes();
  return entriesWithin(entries, date, new Date(next.getTime() - 1))
    .filter(({ allDay }) => !allDay)
    .map((entry) => ({
      entry,
      from: minutesOf(entry.start),
      to: minutesOf(entry.until ?? entry.start),
    }));
}

/** "9:05 Sopralluogo". What goes on from the day before has begun at another time. */
export const wordsOn = (date: Date, { start, title }: Entry, lang: Language): string =>
  startOfDay(start) === startOfDay(date) ? `${formatClock(start, lang)} ${title}` : title;

/** "9:05 – 10:30", "5 lug, 22:00 – 7 lug, 9:00" */
export function timesOf({ start, until }: Entry, lang: Language): string {
  if (!until) {
    return formatClock(start, lang);
  }
  const isOneDay = startOfDay(start) === startOfDay(until);
  return [start, until]
    .map((time) => (isOneDay ? '' : `${formatShortDay(time, lang)}, `) + formatClock(time, lang))
    .join(' – ');
}
