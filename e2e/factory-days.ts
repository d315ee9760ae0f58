/** The date that lies this many days from today in the factory's time zone, as "2026-03-05". */
export const dayFromNow = (days: number): string => {
  const today = new Date().toLocaleDateString('sv-SE', { timeZone: 'Europe/Rome' });
  const date = new Date(today);
  date.setUTCDate(date.getUTCDate() + days);
  return date.toISOString().slice(0, 10);
};

/** Date of a weekday of last week; 0 is Monday. */
const ofLastWeek = (weekday: number): string => {
  const today = (new Date(dayFromNow(0)).getUTCDay() + 6) % 7;
  return dayFromNow(weekday - today - 7);
};

/** The Saturday before the last change between summer and winter time. */
function clocksChanged(): string {
  const ahead = (days: number) =>
    new Date(`${dayFromNow(days)}T12:00Z`).toLocaleTimeString('sv-SE', { timeZone: 'Europe/Rome' });
  let days = -1;
  while (ahead(days) === ahead(days - 1)) {
    days -= 1;
  }
  return dayFromNow(days - 1);
}

const isMonday = new Date(dayFromNow(0)).getUTCDay() === 1;

/** Days for which the seed data of the local service has something special. */
export const factoryDays = {
  today: dayFromNow(0),
  /** Two days ahead, so that it is still in the future if midnight passes during the tests. */
  future: dayFromNow(2),
  beforeTheMonth: dayFromNow(-31),
  /** A day without any work. */
  sunday: ofLastWeek(6),
  /** A day on which the machines stand still from 7:20 to 12:40. */
  standstill: ofLastWeek(1),
  /** A day without anything special. */
  ordinary: ofLastWeek(2),
  /**
   * The last completed working day. Its "Morvik" records contain mistakes to correct; `docs/local-service.md` lists
   * them.
   */
  lastWorked: dayFromNow(isMonday ? -2 : -1),
  clocksChanged: clocksChanged(),
  /** A day with 5,000 on/off events of "Belcaro", 2,000 jobs of "Morvik", and more than one page of everything else. */
  busy: ofLastWeek(3),
};
