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
  /** 5,000 on/off events of "Belcaro", and more than a page of everything else. 2,000 jobs. */
  busy: ofLastWeek(3),
};
