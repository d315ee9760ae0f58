import { Context, Hono } from 'hono';

import { data } from '../data/current';
import { drawCover, drawIcon } from './boxes';
import { drawBrand } from './brands';
import { drawPerson } from './people';

const A_WEEK = 'public, max-age=604800';

const drawings: Record<string, (name: string) => string | undefined> = {
  brands: drawBrand,
  covers: (name) => {
    const [theme, variant] = name.split('-');
    return drawCover(theme, Number(variant));
  },
  icons: drawIcon,
  people: drawPerson,
};

export const pictures = new Hono();

pictures.get('/uploaded/:name', (c) => {
  const picture = data.uploadedPictures.get(c.req.param('name'));
  return shown(c, picture?.stream(), picture?.type);
});

pictures.get('/:kind/:name', (c) => {
  const { kind, name } = c.req.param();
  return shown(c, drawings[kind]?.(name.replace(/\.(svg|jpg)$/, '')), 'image/svg+xml');
});

/** Open to every page: the client draws pictures anew when it crops them. */
function shown(c: Context, picture: string | ReadableStream | undefined, type = '') {
  return picture === undefined
    ? c.notFound()
    : c.body(picture, 200, {
        'Content-Type': type,
        'Cache-Control': A_WEEK,
        'Access-Control-Allow-Origin': '*',
      });
}
