import type { CalendarEvent } from 'angular-calendar';
import { addDays } from 'date-fns';

import type { Language } from '../../../contract/basics';
import type { PlannerEvent } from '../../../contract/planner';
import { formatClock, formatShortDay, readPeriod, startOfDay } from '../../core/dates';

/** An event of the planner, prepared for the calendar library. */
export interface Entry extends CalendarEvent {
  id: number;
  /**
   * The end that users see. The library's `end` is a millisecond earlier, so that an event until midnight isn't drawn
   * on the next day.
   */
  until?: Date;
  colour: string;
  event: PlannerEvent;
}

/** Number of event colours in the theme: `--vn-event-1` and so on. */
const COLOURS = 5;

/**
 * Converts events for the calendar library, sorted by start. The colours alternate in the order in which the service
 * sends the events.
 */
export function entriesOf(events: readonly PlannerEvent[], untitled: string): Entry[] {
  return events
    .map((event, index) => {
      const { start, end: until } = readPeriod(event.start, event.end);
      // Some events have no end, or one that lies before the start.
      const hasDuration = until > start;
      return {
        id: event.id,
        start,
        end: hasDuration ? new Date(until.getTime() - 1) : undefined,
        until: hasDuration ? until : undefined,
        title: event.title || untitled,
        // The calendar draws `allDay` events above the hours: those that last at least a day, and those without a time
        // of day.
        allDay: hasDuration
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

/** An event on one of its days. `from` and `to` are minutes after midnight. */
export interface TimedEntry {
  entry: Entry;
  from: number;
  to: number;
}

/** Returns the events to draw among the hours of a day. */
export function timedOn(date: Date, entries: readonly Entry[]): TimedEntry[] {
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

/** Title with start time, such as "9:05 Sopralluogo". The time is left out if the event began on an earlier day. */
export const labelOn = (date: Date, { start, title }: Entry, lang: Language): string =>
  startOfDay(start) === startOfDay(date) ? `${formatClock(start, lang)} ${title}` : title;

/** Start and end, such as "9:05 – 10:30" or "5 lug, 22:00 – 7 lug, 9:00". */
export function timesOf({ start, until }: Entry, lang: Language): string {
  if (!until) {
    return formatClock(start, lang);
  }
  const isOneDay = startOfDay(start) === startOfDay(until);
  return [start, until]
    .map((time) => (isOneDay ? '' : `${formatShortDay(time, lang)}, `) + formatClock(time, lang))
    .join(' – ');
}
