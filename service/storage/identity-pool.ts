/*
 * Issues short-lived storage credentials in exchange for an identity token, in the manner of a
 * Cognito identity pool. `identityOf` supplies the id and token that the client posts back here,
 * and the storage later derives the folders of a signer from the same id through `foldersOf`.
 */
import { randomUUID } from 'node:crypto';

import { Hono } from 'hono';

import { readFields } from '../requests/serve';
import { issueToken, secondsFromNow, subjectOf } from '../requests/tokens';
import type { Person } from '../subjects/people/data';
import { secretKeyFor } from './signature';

const HOUR = 3600;
const OPERATION = 'AWSCognitoIdentityService.GetCredentialsForIdentity';

/** Returns the id and token that a signed-in user exchanges for credentials of the storage. */
export function identityOf(person: Person): { id: string; token: string } {
  const id = identityIdOf(person);
  return { id, token: issueToken('identity', id, secondsFromNow(HOUR)) };
}

export const identityIdOf = ({ id }: Person): string =>
  `eu-west-1:00000000-0000-4000-8000-${String(id).padStart(12, '0')}`;

/** Folders that this identity may read and write. The storage refuses access to all others. */
export function foldersOf(identityId: string): string[] {
  // Reverses the padding of `identityIdOf`: user 42 becomes "000000000042" and then 42 again. This
  // holds for ids of up to 12 digits. The slash ending each folder keeps user 4 from matching the
  // folder of user 42.
  const userId = Number(identityId.slice(-12));
  return [`${identityId}/`, `cognito/vn-tasks/${userId}/`, `cognito/kmxdata/${userId}/`];
}

export const identityPool = new Hono();

identityPool.post('/', async (c) => {
  const { IdentityId, Logins } = await readFields(c);
  if (c.req.header('X-Amz-Target') !== OPERATION) {
    return c.json({ __type: 'UnknownOperationException' }, 400);
  }
  if (!Object.values(Object(Logins)).some((token) => subjectOf('identity', String(token)) === IdentityId)) {
    return c.json({ __type: 'NotAuthorizedException', message: 'Invalid login token.' }, 400);
  }
  const AccessKeyId = `LOCAL${randomUUID().replaceAll('-', '').toUpperCase()}`;
  const Expiration = secondsFromNow(HOUR);
  // Key and identity share one subject, separated by a space.
  const SessionToken = issueToken('storage', `${AccessKeyId} ${IdentityId}`, Expiration);
  return c.json({
    IdentityId,
    Credentials: { AccessKeyId, SecretKey: secretKeyFor(AccessKeyId), SessionToken, Expiration },
  });
});
