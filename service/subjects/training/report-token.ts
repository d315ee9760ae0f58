import { issueToken, secondsFromNow, subjectOf } from '../../requests/tokens';
import { Person, people } from '../people/data';

const TWELVE_HOURS = 12 * 3600;

/** Returns a token that opens the reports of one app without a session, with the rights of this user. */
export const reportToken = ({ uid }: Person, appUid = ''): string =>
  issueToken('report', `${uid} ${appUid}`, secondsFromNow(TWELVE_HOURS));

export function readerOf(token: string, appUid = ''): Person | undefined {
  const subject = subjectOf('report', token);
  return people.all.find(({ uid }) => subject === `${uid} ${appUid}`);
}
