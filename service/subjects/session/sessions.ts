import type { Context } from 'hono';

import { issueToken, secondsFromNow, subjectOf } from '../../requests/tokens';
import { Person, people } from '../people/data';

const TWELVE_HOURS = 12 * 3600;

/** Tokens of ended sessions. A reset doesn't clear them, because sessions outlast it. */
const ended = new Set<string>();

/** Token and uid. The client sends both back, joined by ",". */
export const startSession = ({ uid }: Person): string[] => [
  issueToken('session', uid, secondsFromNow(TWELVE_HOURS)),
  uid,
];

export function endSession(token: string): void {
  ended.add(token);
}

export interface Session {
  user: Person;
  token: string;
}

/**
 * Finds the session of a request. The token may be in the URL, since windows and players that open a file send no
 * headers.
 */
export function sessionOf(c: Context): Session | undefined {
  const token = c.req.header('Authentication') || c.req.query('Authentication') || '';
  const [signed, owner] = token.split(',');
  const uid = ended.has(token) ? undefined : subjectOf('session', signed);
  const user = uid === owner ? people.all.find((person) => person.uid === uid) : undefined;
  return user && { user, token };
}
