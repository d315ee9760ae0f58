import type { SessionUser } from '../../contract/session';
import { getCacheItem, setCacheItem } from './local-cache';

/** Cache key of the signed-in user. Absent if nobody is signed in. */
const CACHED_USER = 'cached_user';

export function readCachedUser(): SessionUser | undefined {
  const user = getCacheItem<SessionUser>(CACHED_USER);
  return typeof user === 'object' ? user : undefined;
}

export function keepCachedUser(user: SessionUser): void {
  setCacheItem(CACHED_USER, user, { days: 365 });
}
