import { readFileSync, readdirSync } from 'node:fs';
import { fileURLToPath } from 'node:url';

import { getMimeType } from 'hono/utils/mime';

/** The path is relative to `dist/service.mjs`, the bundle that contains this code. */
const folder = fileURLToPath(new URL('../service/files/', import.meta.url));

/** Reads a file of the seed data from `service/files`, or returns `undefined` if there is none with this name. */
export const storedFile = (name: string): File | undefined =>
  readdirSync(folder).includes(name)
    ? new File([readFileSync(folder + name)], name, { type: getMimeType(name) })
    : undefined;
