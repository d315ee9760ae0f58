import { issueToken, secondsFromNow, subjectOf } from '../../requests/tokens';
import { Person, people } from '../people/data';

const TWELVE_HOURS = 12 * 3600;

/** Opens reports of one app, to whoever has it, with the rights of the person that it was handed to. */
export const reportToken = ({ uid }: Person, appUid = ''): string =>
  issueToken('report', `${uid} ${appUid}`, secondsFromNow(TWELVE_HOURS));

export function readerOf(token: string, appUid = ''): Person | undefined {
  const subject = subjectOf('report', token);
  return people.all.find(({ uid }) => subject === `${uid} ${appUid}`);
}
