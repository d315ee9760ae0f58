import type { Context } from 'hono';
import { getMimeType } from 'hono/utils/mime';

/** Scripts and styles for the browser by file name. `build.mjs` inlines them from `pages`. */
declare const PAGE_FILES: Record<string, string>;

export const pageFile = (name: string) => (c: Context) =>
  c.body(PAGE_FILES[name], 200, {
    'Content-Type': getMimeType(name) ?? 'text/plain',
    'Cache-Control': 'no-cache',
  });
