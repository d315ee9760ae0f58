/*
 * Answers requests for pictures from three sources: uploads, stored files, and drawings made on
 * the spot by the function listed for their kind. A name for which the source returns nothing
 * becomes a 404.
 */
import { Hono } from 'hono';

import { fileResponse } from '../requests/file-response';
import { fileOf } from '../subjects/content/documents';
import { openItem } from '../subjects/content/shared-files';
import { storedFile } from '../subjects/content/stored-files';
import { drawCover, drawIcon } from './boxes';
import { drawBrand } from './brands';
import { drawPerson } from './people';
import { drawPoster } from './posters';
import { uploadedPictures } from './requests';
import { drawRoom } from './rooms';

const A_WEEK = 'public, max-age=604800';

const drawings: Record<string, (name: string) => string | undefined> = {
  brands: drawBrand,
  covers: (name) => {
    const [theme, variant] = name.split('-');
    return drawCover(theme, Number(variant));
  },
  icons: drawIcon,
  people: drawPerson,
  posters: drawPoster,
  rooms: drawRoom,
};

export const pictures = new Hono();

/** Pages of any origin may read the pictures: the client draws them on a canvas to crop them. */
pictures.use(async (c, next) => {
  // The headers depend on the outcome, so the route runs first. A 404 gets neither of them and
  // isn't kept for a week.
  await next();
  if (c.res.ok) {
    c.header('Cache-Control', A_WEEK);
    c.header('Access-Control-Allow-Origin', '*');
  }
});

pictures.get('/uploaded/:name', (c) => {
  const item = openItem(c.req.path);
  const file =
    uploadedPictures().get(c.req.path) ?? (item && 'filename' in item ? fileOf(item) : item?.upload);
  return file ? fileResponse(file, c.req.header('Range')) : c.notFound();
});

pictures.get('/stored/:name', (c) => {
  const file = storedFile(c.req.param('name'));
  return file ? fileResponse(file, c.req.header('Range')) : c.notFound();
});

// This pattern also fits the `/uploaded/` and `/stored/` paths. It is registered last, so that
// those routes answer first.
pictures.get('/:kind/:name', (c) => {
  const { kind, name } = c.req.param();
  // The ending doesn't choose the format: the body is SVG for ".jpg" too.
  const drawing = drawings[kind]?.(name.replace(/\.(svg|jpg)$/, ''));
  return drawing ? c.body(drawing, 200, { 'Content-Type': 'image/svg+xml' }) : c.notFound();
});
