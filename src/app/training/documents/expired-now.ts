import type { Certificate } from '../../../contract/training';
import { hasDateExceeded, readTime } from '../../core/dates';
import { minutes } from '../../core/minutes';

/**
 * Returns a check whether a document has expired. It reads a clock signal, so that views that stay open are updated. A
 * document is still valid on its last day.
 */
export function expiredNow(): (certificate: Pick<Certificate, 'expires_on'>) => boolean {
  const now = minutes();
  return ({ expires_on }) => hasDateExceeded(readTime(expires_on), now());
}
