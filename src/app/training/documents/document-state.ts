import type { Certificate } from '../../../contract/training';
import { hasDateExceeded, readTime } from '../../core/dates';
import { webAddress } from '../../core/web-address';

/** On its last day it still counts. */
export const isExpired = ({ expires_on }: Pick<Certificate, 'expires_on'>, now: Date): boolean =>
  hasDateExceeded(readTime(expires_on), now);

/** Where its file lies outside of the service. */
export const linkOf = ({ upload_type, url }: Certificate): string | undefined =>
  upload_type === 'external_link' ? webAddress(url) : undefined;
