import { data } from './data/current';
import type { Person } from './data/model';
import { issueToken, secondsFromNow, subjectOf } from './tokens';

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

export function signedInPerson(token: string): Person | undefined {
  const [signed, owner] = token.split(',');
  const uid = ended.has(token) ? undefined : subjectOf('session', signed);
  return uid === owner ? data.people.find((person) => person.uid === uid) : undefined;
}
