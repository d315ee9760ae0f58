import type { ProviderData } from '../../../contract/store';
import { clockOf, getDateString, isDayString, isTime, readTime } from '../../core/dates';

const MIDNIGHT = '00:00:00.000Z';

/**
 * Day of birth of a stored seller, such as "1981-03-29". The service may return it as a time: midnight in UTC, as this
 * client sends it, or midnight in the zone of whoever entered it, which is most likely that of the service.
 */
export function readBirthDay(written = ''): string {
  const time = readTime(written);
  if (isDayString(written) || !isTime(time)) {
    return written;
  }
  const [day, clock] = time.toISOString().split('T');
  return clock === MIDNIGHT ? day : getDateString(clockOf(time));
}

/** Converts the days of birth in a request to the form that the service expects: midnight in UTC. */
export const withBirthTimes = (data: ProviderData): ProviderData => ({
  ...data,
  ...(data.birth_date && { birth_date: writeBirthDay(data.birth_date) }),
  ...(data.rep_birth_date && { rep_birth_date: writeBirthDay(data.rep_birth_date) }),
});

const writeBirthDay = (day: string): string => (isDayString(day) ? `${day}T${MIDNIGHT}` : day);
