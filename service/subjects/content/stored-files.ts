import { readFileSync, readdirSync } from 'node:fs';
import { fileURLToPath } from 'node:url';

import { getMimeType } from 'hono/utils/mime';

/** Seen from dist/service.mjs, the one file that this service is compiled into. */
const folder = fileURLToPath(new URL('../service/files/', import.meta.url));

/** A picture, a film or an archive that the first data brings along. Read when somebody opens it. */
export const storedFile = (name: string): File | undefined =>
  readdirSync(folder).includes(name)
    ? new File([readFileSync(folder + name)], name, { type: getMimeType(name) })
    : undefined;
