import { wallClock } from '../clock';

const WEEK = ['lun', 'mar', 'mer', 'gio', 'ven', 'sab', 'dom'];

export const dayAt = (day: string, time: string): string => `${dateOf(day)} ${time}:00`;

/** Days count from the start: "-3" was three days ago, "gio+1" is Thursday of next week. */
export function dateOf(day: string): string {
  // By the calendar: in the weeks when clocks change, some days have an hour more or less.
  const date = new Date(wallClock(Date.now()).slice(0, 10));
  const [, weekday, weeks] = /^([a-z]{3})([+-]\d+)$/.exec(day) ?? [];
  // 0 on Monday, 6 on Sunday.
  const today = (date.getUTCDay() + 6) % 7;
  const days = weekday ? WEEK.indexOf(weekday) - today + 7 * Number(weeks) : Number(day);
  date.setUTCDate(date.getUTCDate() + days);
  return date.toISOString().slice(0, 10);
}
