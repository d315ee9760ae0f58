import { wallClock } from '../clock';

const WEEK = ['lun', 'mar', 'mer', 'gio', 'ven', 'sab', 'dom'];

export const dayAt = (day: string, time: string): string => `${dateOf(day)} ${time}:00`;

/** Date of a day relative to today: "-3" is three days ago, "gio+1" is Thursday ("giovedì") of next week. */
export function dateOf(day: string): string {
  // Calculate with calendar dates, since a day with a daylight-saving change has 23 or 25 hours.
  const date = new Date(wallClock(Date.now()).slice(0, 10));
  const [, weekday, weeks] = /^([a-z]{3})([+-]\d+)$/.exec(day) ?? [];
  // 0 is Monday, 6 is Sunday.
  const today = (date.getUTCDay() + 6) % 7;
  const days = weekday ? WEEK.indexOf(weekday) - today + 7 * Number(weeks) : Number(day);
  date.setUTCDate(date.getUTCDate() + days);
  return date.toISOString().slice(0, 10);
}
