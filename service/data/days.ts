import { wallClock } from '../clock';

const DAY = 24 * 3600_000;
const WEEK = ['lun', 'mar', 'mer', 'gio', 'ven', 'sab', 'dom'];

export const dayAt = (day: string, time: string): string => `${dateOf(day)} ${time}:00`;

/** Days count from the start: "-3" was three days ago, "gio+1" is Thursday of next week. */
export function dateOf(day: string): string {
  const now = Date.now();
  const [, weekday, weeks] = /^([a-z]{3})([+-]\d+)$/.exec(day) ?? [];
  // 0 on Monday, 6 on Sunday.
  const today = (new Date(wallClock(now).slice(0, 10)).getUTCDay() + 6) % 7;
  const days = weekday ? WEEK.indexOf(weekday) - today + 7 * Number(weeks) : Number(day);
  return wallClock(now + days * DAY).slice(0, 10);
}
