import type { Context } from 'hono';

import type { ExtraApp } from '../../../src/contract/boxes';
import { sameText, seal } from '../../requests/tokens';
import { StoredBox, boxes } from './data';

/** Customer apps that are switched on in a box. Each box has its own instance of an app, with its own token. */
export const appsOn = ({ id, apps = [] }: StoredBox): ExtraApp[] =>
  apps.map((fid) => {
    const app_uid = `app-${fid}-${id}`;
    return { fid, app_uid, token: seal(app_uid) };
  });

/**
 * App that sent a request, with its box. Requests to the `training` and `morvik` APIs carry the token of an app, not of
 * a user.
 */
export interface AskingApp {
  app: ExtraApp;
  box: StoredBox;
}

const appWith = (token: string, fits: (app: ExtraApp) => boolean): AskingApp | undefined =>
  boxes.all
    .flatMap((box) => appsOn(box).map((app) => ({ app, box })))
    .find(({ app }) => sameText(app.token, token) && fits(app));

const bearer = (c: Context): string => c.req.header('Authorization')?.replace(/^Bearer /, '') ?? '';

export const trainingApp = (c: Context): AskingApp | undefined =>
  appWith(bearer(c), ({ app_uid }) => c.req.header('app_uid') === app_uid);

const MORVIK = '17';

export const hasMorvik = ({ apps = [] }: StoredBox): boolean => apps.includes(MORVIK);

export const morvikAppWith = (token: string): AskingApp | undefined =>
  appWith(token, ({ fid }) => fid === MORVIK);

export const morvikApp = (c: Context): AskingApp | undefined => morvikAppWith(bearer(c));
