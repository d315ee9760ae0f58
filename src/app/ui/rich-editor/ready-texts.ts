/*
 * Supplies short texts to insert: single symbols, and the current day and time, separately and
 * joined.
 */
import type { Language } from '../../../contract/basics';
import { formatDay, formatTime } from '../../core/dates';

/** Characters that most keyboards lack. */
export const symbols = [
  ...'😀😂😉😍🤔😮😢👍👎👏🙏💪🎉💡📌⏰€£$¥§¶©®™°…–—•·«»“”‘’¡¿←→↑↓↔⇒✓✗★☆♥½¼¾²³±×÷≈≠≤≥∞√∑∆πµΩαβγÀÈÉÌÒÙàèéìòùçñöüßæø',
];

export function thisMoment(lang: Language): string[] {
  // Both parts use the same `now`, so midnight can't fall between them.
  const now = new Date();
  const [day, time] = [formatDay(now, lang), formatTime(now, lang)];
  return [day, time, `${day}, ${time}`];
}
