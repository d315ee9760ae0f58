import type { Requests } from '../../requests/serve';
import { issueToken, secondsFromNow, subjectOf } from '../../requests/tokens';
import { appsOn } from '../boxes/apps';
import { askedApp } from '../boxes/asked-app';
import { boxWithId } from '../boxes/tree';

const APPS = ['38', '39', '40', '42', '43', '45'];
const AN_HOUR = 3600;

/** Issues the access tokens for pages of external apps. */
export const framedRequests: Requests = {
  signedIn: {
    'GET product-services/access/AuthToken': ({ user, query }) => {
      const { app } = askedApp(user, query, APPS);
      return { token: issueToken('framed', app.app_uid, secondsFromNow(AN_HOUR)) };
    },
  },
};

/** Whether the query of a page has a valid access token for the app `fid` in the given box. */
export function isGoodAccess(fid: string, query: Record<string, string>): boolean {
  const box = boxWithId(Number(query['context_id']));
  const app = box && appsOn(box).find((app) => app.fid === fid);
  return (
    app !== undefined &&
    [query['app_uid'], subjectOf('framed', query['Authentication'] ?? '')].every((uid) => uid === app.app_uid)
  );
}
