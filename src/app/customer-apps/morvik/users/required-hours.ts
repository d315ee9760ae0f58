import type { MorvikUserDay } from '../../../../contract/morvik';
import type { TextKey } from '../../../startup/translations';

/** Hours and minutes as the user has typed them. */
export interface TypedTime {
  readonly hours: string;
  readonly minutes: string;
}

/** Error message for the typed hours of a day, or `undefined` if they are valid. */
export const problemOfHours = (text: string): TextKey | undefined =>
  problemOf(text, 12, 'MORVIK.TOO_MANY_HOURS');

export const problemOfMinutes = (text: string): TextKey | undefined =>
  problemOf(text, 59, 'MORVIK.TOO_MANY_MINUTES');

const problemOf = (text: string, most: number, tooMany: TextKey): TextKey | undefined =>
  /^\d+$/.test(text.trim()) ? (Number(text) > most ? tooMany : undefined) : 'MORVIK.NO_TIME';

/**
 * Returns how many seconds `worked` falls short of the typed time, or an error message if that time is invalid or
 * already reached.
 */
export function remainingOf(
  { hours, minutes }: TypedTime,
  worked: number,
): { readonly problem: TextKey } | { readonly required: string; readonly remaining: number } {
  const problem = problemOfHours(hours) ?? problemOfMinutes(minutes);
  const remaining = 3600 * Number(hours) + 60 * Number(minutes) - worked;
  if (problem || remaining <= 0) {
    return { problem: problem ?? 'MORVIK.NO_TIME' };
  }
  return { remaining, required: timeText({ hours, minutes }) };
}

/** Formats a time as "9:00". */
export const timeText = ({ hours, minutes }: TypedTime): string =>
  `${Number(hours)}:${minutes.trim().padStart(2, '0')}`;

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
