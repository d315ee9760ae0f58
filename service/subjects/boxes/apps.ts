import type { Context } from 'hono';

import type { BoxBase } from '../../../src/contract/boxes';
import { sameText, seal } from '../../requests/tokens';
import { StoredBox, boxes } from './data';

type App = BoxBase['extra_apps'][number];

/** Every box has its own instance of an app, with a token that is good for nothing else. */
export const appsOn = ({ id, apps = [] }: StoredBox): App[] =>
  apps.map((fid) => {
    const app_uid = `app-${fid}-${id}`;
    return { fid, app_uid, token: seal(app_uid) };
  });

/** Who asks at a base that knows no people, only apps. */
export interface AskingApp {
  app: App;
  box: StoredBox;
}

const appWithToken =
  (fits: (app: App, c: Context) => boolean) =>
  (c: Context): AskingApp | undefined => {
    const token = c.req.header('Authorization')?.replace(/^Bearer /, '') ?? '';
    return boxes.all
      .flatMap((box) => appsOn(box).map((app) => ({ app, box })))
      .find(({ app }) => sameText(app.token, token) && fits(app, c));
  };

export const trainingApp = appWithToken(({ app_uid }, c) => c.req.header('app_uid') === app_uid);
export const morvikApp = appWithToken(({ fid }) => fid === '17');
