import type { Context } from 'hono';

import { issueToken, secondsFromNow, subjectOf } from '../../requests/tokens';
import { Person, people } from '../people/data';

const TWELVE_HOURS = 12 * 3600;

/** Not part of the data: a session outlives a reset, and so does its end. */
const ended = new Set<string>();

/** The list that the client sends back joined by ",". */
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

/** Windows and players that open a file send no header, so that the token may stand in the query as well. */
export function sessionOf(c: Context): Session | undefined {
  const token = c.req.header('Authentication') || c.req.query('Authentication') || '';
  const [signed, owner] = token.split(',');
  const uid = ended.has(token) ? undefined : subjectOf('session', signed);
  const user = uid === owner ? people.all.find((person) => person.uid === uid) : undefined;
  return user && { user, token };
}
