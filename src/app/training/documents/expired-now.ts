import type { Certificate } from '../../../contract/training';
import { hasDateExceeded, readTime } from '../../core/dates';
import { minutes } from '../../core/minutes';

/**
 * Returns a function that checks whether a document has expired. A document is still valid on its last day. Templates
 * that call the function are updated when the day ends.
 */
export function expiredNow(): (certificate: Pick<Certificate, 'expires_on'>) => boolean {
  const now = minutes();
  return ({ expires_on }) => hasDateExceeded(readTime(expires_on), now());
}
