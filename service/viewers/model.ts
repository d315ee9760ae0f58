import { Hono } from 'hono';
import { cors } from 'hono/cors';

import { pageFile } from '../page-files';
import { desk } from '../pages/model/desk';

/** Access token and id (URN) of the only 3D model. */
export const TOKEN = 'local-model';
export const URN = 'c2NyaXZhbmlh';

export const modelViewer = new Hono();

/** The viewer's script runs in the client's page, which may be of another origin. */
modelViewer.use(cors());

modelViewer.get('/viewer3D.min.js', pageFile('viewer3D.min.js'));
modelViewer.get('/style.min.css', pageFile('style.min.css'));
modelViewer.get('/models/:urn', (c) => {
  if (c.req.header('Authorization') !== `Bearer ${TOKEN}`) {
    return c.text('Unauthorized', 401);
  }
  return c.req.param('urn') === `urn:${URN}`
    ? c.json({ name: { it: 'Scrivania, modello 3D', en: 'Desk, 3D model' }, parts: desk })
    : c.text('Not found', 404);
});
