import { refuse } from '../../requests/refusal';
import type { Requests } from '../../requests/serve';
import { issueToken, secondsFromNow, subjectOf } from '../../requests/tokens';
import { appsOn } from '../boxes/apps';
import { boxFor } from '../boxes/asked-box';
import { boxWithId } from '../boxes/tree';

const AN_HOUR = 3600;

/** Signs people in to the apps that run elsewhere. */
export const framedRequests: Requests = {
  signedIn: {
    'GET product-services/access/AuthToken': ({ user, query }) => {
      const app = appsOn(boxFor(user, query['context_id'])).find(
        ({ app_uid }) => app_uid === query['app_uid'],
      );
      return app
        ? { token: issueToken('framed', app.app_uid, secondsFromNow(AN_HOUR)) }
        : refuse('Questa app non è attiva in questo spazio.', 'This app is not switched on in this space.');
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
