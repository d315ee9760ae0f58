import type { SessionUser } from '../../contract/session';
import { getCacheItem, setCacheItem } from './local-cache';
import { isLike } from './stored';
import { inUsualForm } from './usual-form';

/** Cache key of the signed-in user. Absent if nobody is signed in. */
const CACHED_USER = 'cached_user';

export function readCachedUser(): SessionUser | undefined {
  const user = getCacheItem<SessionUser>(CACHED_USER);
  // Former versions of the client have stored the ids as the service sent them.
  const usual = inUsualForm(user);
  return isLike(usual, { authToken: [''] }) ? (usual as SessionUser) : undefined;
}

export function keepCachedUser(user: SessionUser): void {
  setCacheItem(CACHED_USER, user, { days: 365 });
}
