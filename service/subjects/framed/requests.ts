import type { Requests } from '../../requests/serve';
import { issueToken, secondsFromNow, subjectOf } from '../../requests/tokens';
import { appsOn } from '../boxes/apps';
import { askedApp } from '../boxes/asked-app';
import { boxWithId } from '../boxes/tree';

const APPS = ['38', '39', '40', '42', '43', '45'];
const AN_HOUR = 3600;

/** Signs people in to the apps that run elsewhere. */
export const framedRequests: Requests = {
  signedIn: {
    'GET product-services/access/AuthToken': ({ user, query }) => {
      const { app } = askedApp(user, query, APPS);
      return { token: issueToken('framed', app.app_uid, secondsFromNow(AN_HOUR)) };
    },
  },
};

/** Whether a page that belongs to an app was opened by somebody who may use it in the box that they say. */
export function isGoodAccess(fid: string, query: Record<string, string>): boolean {
  const box = boxWithId(Number(query['context_id']));
  const app = box && appsOn(box).find((app) => app.fid === fid);
  return (
    app !== undefined &&
    [query['app_uid'], subjectOf('framed', query['Authentication'] ?? '')].every((uid) => uid === app.app_uid)
  );
}
