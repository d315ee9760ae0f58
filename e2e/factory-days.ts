/** A day of the factory, "2026-03-05", as its own zone counts them. */
export const dayFromNow = (days: number): string => {
  const today = new Date().toLocaleDateString('sv-SE', { timeZone: 'Europe/Rome' });
  const date = new Date(today);
  date.setUTCDate(date.getUTCDate() + days);
  return date.toISOString().slice(0, 10);
};

/** 0 is Monday. */
const ofLastWeek = (weekday: number): string => {
  const today = (new Date(dayFromNow(0)).getUTCDay() + 6) % 7;
  return dayFromNow(weekday - today - 7);
};

/** The Saturday before the clocks changed last. */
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

/** Those that the first data tells of. */
export const factoryDays = {
  today: dayFromNow(0),
  /** Still to come, also when midnight passes among the tests. */
  future: dayFromNow(2),
  beforeTheMonth: dayFromNow(-31),
  /** Nobody works. */
  sunday: ofLastWeek(6),
  /** From 7:20 to 12:40. */
  standstill: ofLastWeek(1),
  /** Nothing but ordinary work. */
  ordinary: ofLastWeek(2),
  /** The last one that is over. "Morvik" has things to put right there: docs/local-service.md tells them. */
  lastWorked: dayFromNow(isMonday ? -2 : -1),
  clocksChanged: clocksChanged(),
  /** 5,000 on/off events of "Belcaro", 2,000 jobs of "Morvik", and more than a page of everything else. */
  busy: ofLastWeek(3),
};
