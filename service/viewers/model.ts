import { Hono } from 'hono';
import { cors } from 'hono/cors';

import { desk } from './model/desk';

/** Script and styles of the viewer, as the build has put them together. */
declare const MODEL_VIEWER: Record<string, string>;

/** The one model there is, and what opens it. */
const TOKEN = 'local-model';
const URN = 'urn:c2NyaXZhbmlh';

export const modelViewer = new Hono();

/** Its script runs in the client's page, which may be of another origin. */
modelViewer.use(cors());

modelViewer.get('/viewer3D.min.js', (c) =>
  c.body(MODEL_VIEWER['viewer3D.min.js'], 200, { 'Content-Type': 'text/javascript; charset=utf-8' }),
);
modelViewer.get('/style.min.css', (c) =>
  c.body(MODEL_VIEWER['style.min.css'], 200, { 'Content-Type': 'text/css; charset=utf-8' }),
);
modelViewer.get('/models/:urn', (c) => {
  if (c.req.header('Authorization') !== `Bearer ${TOKEN}`) {
    return c.text('Unauthorized', 401);
  }
  return c.req.param('urn') === URN
    ? c.json({ name: { it: 'Scrivania, modello 3D', en: 'Desk, 3D model' }, parts: desk })
    : c.text('Not found', 404);
});
