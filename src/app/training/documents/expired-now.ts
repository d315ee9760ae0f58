import type { Certificate } from '../../../contract/training';
import { hasDateExceeded, readTime } from '../../core/dates';
import { minutes } from '../../core/minutes';

/** For views that stay open: whether a document has run out by now. On its last day it still counts. */
export function expiredNow(): (certificate: Pick<Certificate, 'expires_on'>) => boolean {
  const now = minutes();
  return ({ expires_on }) => hasDateExceeded(readTime(expires_on), now());
}
