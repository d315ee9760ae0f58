import type { MorvikUserDay } from '../../../../contract/morvik';
import type { TextKey } from '../../../startup/translations';

/** Hours and minutes as the user has typed them. */
export interface TypedTime {
  readonly hours: string;
  readonly minutes: string;
}

/** Error message for typed hours or minutes, or `undefined` if they are valid. */
const problemOf = (text: string, most: number, tooMany: TextKey): TextKey | undefined =>
  /^\d+$/.test(text.trim()) ? (Number(text) > most ? tooMany : undefined) : 'MORVIK.NO_TIME';

/** In seconds. */
const lengthOf = ({ hours, minutes }: TypedTime): number => 3600 * Number(hours) + 60 * Number(minutes);

/**
 * Returns how many seconds `worked` falls short of the typed time, or an error message if that time is invalid or
 * already reached.
 */
export function remainingOf(
  typed: TypedTime,
  worked: number,
): { readonly problem: TextKey } | { readonly required: TypedTime; readonly remaining: number } {
  const problem =
    problemOf(typed.hours, 12, 'MORVIK.TOO_MANY_HOURS') ??
    problemOf(typed.minutes, 59, 'MORVIK.TOO_MANY_MINUTES');
  const remaining = lengthOf(typed) - worked;
  return problem || remaining <= 0
    ? { problem: problem ?? 'MORVIK.NO_TIME' }
    : { remaining, required: typed };
}

export const isSameTime = (one: TypedTime, other: TypedTime): boolean => lengthOf(one) === lengthOf(other);

/**
 * Writes the required hours of a day in the format in which the server has sent them, such as "9:00", "09:00:00" or a
 * number. Hours that the user hasn't changed go back exactly as they came.
 */
export function writtenLike(day: MorvikUserDay, required: TypedTime): number | string {
  const [{ workingDuration: known = '' }, shown] = [day, requiredOn(day)];
  if (known !== '' && isSameTime(required, shown)) {
    return known;
  }
  if (Number(known)) {
    // The number may count hours, minutes or seconds.
    const secondsPerUnit = lengthOf(shown) / Number(known) || 1;
    const length = lengthOf(required) / secondsPerUnit;
    return typeof known === 'number' ? length : String(length);
  }
  const hours = String(Number(required.hours)).padStart(/^\d\d:/.test(`${known}`) ? 2 : 1, '0');
  const minutes = String(Number(required.minutes)).padStart(2, '0');
  return `${hours}:${minutes}${/:.*:/.test(`${known}`) ? ':00' : ''}`;
}

/** The required hours of a day, or empty texts if they are unknown. */
export const requiredOn = ({ workingDuration_hour, workingDuration_minute }: MorvikUserDay): TypedTime => ({
  hours: `${workingDuration_hour ?? ''}`,
  minutes: `${workingDuration_minute ?? ''}`,
});

/**
 * Formats a duration as "0:40:00", rounded down to minutes. Only a duration below a minute shows its seconds: "0:0:45".
 */
export function remainingText(seconds: number): string {
  const minutes = Math.floor(seconds / 60);
  return `${Math.floor(minutes / 60)}:${minutes % 60}:${minutes > 0 ? '00' : seconds}`;
}
