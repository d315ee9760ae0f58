const zone = new Intl.DateTimeFormat('sv-SE', {
  dateStyle: 'short',
  timeStyle: 'medium',
  timeZone: 'Europe/Rome',
});

/** Points in time are kept and told as the wall clock of the service's zone: "2026-03-09 14:30:00". */
export const wallClock = (instant: number): string => zone.format(instant);
