import type { Context } from 'hono';
import { getMimeType } from 'hono/utils/mime';

/** Scripts and styles of the pages in `pages`, as the build has put them together. */
declare const PAGE_FILES: Record<string, string>;

export const pageFile = (name: string) => (c: Context) =>
  c.body(PAGE_FILES[name], 200, {
    'Content-Type': getMimeType(name) ?? 'text/plain',
    'Cache-Control': 'no-cache',
  });
