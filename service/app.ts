/*
 * Puts the service together as one Hono application: APIs, storage, sign-on, viewers, simulated
 * providers and builds of the client, each below its own path. Hono runs matching handlers in the
 * order of their registration, and one that answers without calling the next ends the chain. So
 * middleware has to come before the routes it covers, and narrow paths before the broad ones at
 * the end.
 */
import { Hono } from 'hono';
import { cors } from 'hono/cors';

import { clientFiles } from './client-files';
import { local } from './local';
import { neighbours } from './neighbours';
import { pageFile } from './page-files';
import { phone } from './phone';
import { PICTURES } from './pictures/addresses';
import { pictures } from './pictures/pictures';
import { pushProvider } from './push/provider';
import { bases } from './requests/bases';
import { NodeEnv, recordRequests } from './requests/noted';
import { answerError, serve } from './requests/serve';
import { signOn } from './sign-on';
import { identityPool } from './storage/identity-pool';
import { BUCKET, objectStorage } from './storage/object-storage';
import * as subjects from './subjects';
import { morvikApp, trainingApp } from './subjects/boxes/apps';
import { morvikRequests } from './subjects/morvik/requests';
import { signed } from './subjects/morvik/signing';
import { sessionOf } from './subjects/session/sessions';
import { sheetRequests } from './subjects/training/import/requests';
import { registryRequests } from './subjects/training/registry-requests';
import { todoRequests } from './subjects/training/todo-requests';
import { documentViewer } from './viewers/document';
import { filmPlayer } from './viewers/film';
import { framedPages } from './viewers/framed';
import { modelViewer } from './viewers/model';
import { report } from './viewers/report';

export const app = new Hono<NodeEnv>();
// Sub-applications that set no error handler of their own fall back to this one.
app.onError(answerError);

/**
 * Whatever `./subjects` exports is handed to `serve` for the main API. For `morvik`, `signed` runs
 * ahead of the request handlers.
 */
const apis = {
  main: serve(Object.values(subjects), sessionOf),
  training: serve([registryRequests, sheetRequests, todoRequests], trainingApp),
  morvik: new Hono().use(signed).route('/', serve(morvikRequests, morvikApp)),
};
for (const base of ['main', 'training', 'morvik'] as const) {
  app.use(
    `${bases[base]}*`,
    cors({
      origin: '*',
      allowMethods: ['GET', 'POST', 'PUT', 'PATCH', 'DELETE'],
      allowHeaders: ['Authentication', 'Authorization', 'app_uid', 'Content-Type'],
    }),
    recordRequests(base),
  );
  // Has to follow the middleware above, or answers would go out without CORS headers and
  // unrecorded. `cors` answers preflight requests itself, so those don't get as far as
  // `recordRequests`.
  app.route(bases[base], apis[base]);
}

// Signed requests may come from any origin. The client needs the `ETag` of each part to complete an upload.
app.use(`${bases.storage}*`, cors({ origin: '*', exposeHeaders: ['ETag'] }), recordRequests('storage'));
app.route(`${bases.storage}identity`, identityPool);
app.route(`${bases.storage}${BUCKET}`, objectStorage);

// Other paths of the sign-on are served, but not recorded.
app.use(`${bases['sign-on']}api.php`, recordRequests('sign-on'));
app.route(bases['sign-on'], signOn);
app.route(PICTURES, pictures);
app.route('/viewers/document', documentViewer);
app.route('/viewers/film', filmPlayer);
app.route('/viewers/model', modelViewer);
app.route('/framed', framedPages);
app.route('/viewers/report', report);
app.route('/push', pushProvider);
// Simulated provider of card payments: a script that runs entirely in the client's page.
app.get('/pay/provider.js', pageFile('pay.js'));
app.route('/local', local);
app.get('/', (c) => c.redirect('/app/'));
// Browsers request this for pages without an icon of their own, such as images.
app.get('/favicon.ico', (c) => c.redirect('/app/icon.svg'));
// `path` lacks the query, so "/app?x=1" leads to "/app/" alone.
app.on('GET', ['/app', '/phone', '/company'], (c) => c.redirect(`${c.req.path}/`));
// Tried before the builds below, which answer every GET request under their base, if only with
// `index.html` or an error.
app.route('/', neighbours);
app.route('/phone/', phone);
app.route('/company/', clientFiles('/company/', 'window.vontrelSettings.SSO_DISABLE = false;'));
app.route('/app/', clientFiles('/app/'));
// Fixed to one build, so `release` has no effect here.
app.route('/development/', clientFiles('/development/', '', 'development'));
