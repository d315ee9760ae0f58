import type { Bit } from '../../../contract/basics';
import { readTime } from '../../core/dates';

/** The end of a task is its deadline where it has none of its own. */
export function getTaskStatus(
  { done, deadline, end }: { done: Bit; deadline?: string; end?: string },
  now = Date.now(),
): 'done' | 'expired' | 'pending' {
  if (done === '1') {
    return 'done';
  }
  // Without any date there is no moment that would be later.
  return now > readTime(deadline || end || '').getTime() ? 'expired' : 'pending';
}
