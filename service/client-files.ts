import { readFile, stat } from 'node:fs/promises';
import { fileURLToPath } from 'node:url';
import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';

import { Hono } from 'hono';
import { getMimeType } from 'hono/utils/mime';

import { morvikSettings } from './subjects/morvik/signing';

/** The path is relative to `dist/service.mjs`, the bundle that contains this code. */
const folderOf = (build: Build): string => fileURLToPath(new URL(`${build}/browser/`, import.meta.url));
/** Only the settings of this service: those of a deployment belong to its operator, so no build contains any. */
const ownSettings = fileURLToPath(new URL('../service/settings.js', import.meta.url));

/** Command that makes each build. The service shows it when the build is missing. */
const commands = { client: 'npm run build', development: 'npx ng build --configuration=development' };
type Build = keyof typeof commands;

/** The build that takes the client's place, see `release`. */
let released: Build = 'client';

/**
 * Replaces the client by another build, whose files have other names, as a new release does. Pages that are open by
 * then have to cope with that.
 */
export function release(build: Build): void {
  released = build;
}

/**
 * The same as in docs/deploy.md, so that all tests run with it. No other site may frame the client, or it could make
 * users click there unawares. The phone shell is a page of this host.
 */
const POLICY =
  "script-src 'self' 'unsafe-inline'; object-src 'none'; base-uri 'self'; form-action 'self'; frame-ancestors 'self'";
const CACHED_FOR_A_YEAR = 'public, max-age=31536000, immutable';
const HASHED = /-[\w-]{8}\.\w+$/;
/**
 * A missing file of these types is answered with 404. Any other unknown path is a route of the client, even "x@y.it".
 */
const FILE = /\.(js|css|json|map|png|jpe?g|gif|webp|avif|svg|ico|woff2?|ttf|otf)$/;
const COMPRESSIBLE = /\.(js|css|json|map|svg|html)$/;

type Encoding = 'br' | 'gzip' | '';

const compress: Record<Encoding, (file: Buffer) => Promise<Buffer>> = {
  br: (file) => promisify(brotliCompress)(file, { params: { [constants.BROTLI_PARAM_QUALITY]: 7 } }),
  gzip: promisify<Buffer, Buffer>(gzip),
  '': (file) => Promise.resolve(file),
};

/** Cache of compressed files, since the first page load requests many at once. */
const compressed = new Map<string, Promise<Buffer>>();

/**
 * Serves a build of the client below the path `base`, by default the released one. `furtherSettings` is a script
 * appended to its `settings.js`.
 */
export function clientFiles(base: string, furtherSettings = '', fixedBuild?: Build): Hono {
  /** Files whose content depends on `base`. All others are the same everywhere. */
  const changes: Partial<Record<string, (file: string) => string>> = {
    'index.html': (page) => page.replace('<base href="/app/"', `<base href="${base}"`),
    'settings.js': (settings) => settings + morvikSettings + furtherSettings,
  };

  return new Hono().get('*', async (c) => {
    // Read only once: a release may come while this request is being answered.
    const build = fixedBuild ?? released;
    const pathOf = (name: string) => (name === 'settings.js' ? ownSettings : folderOf(build) + name);
    const modified = async (name: string) => {
      const found = await stat(pathOf(name)).catch(() => undefined);
      return found?.isFile() ? found.mtimeMs : undefined;
    };
    // No path traversal: `URL` has resolved every "..", and encoded characters are never decoded.
    const name = new URL(c.req.url).pathname.slice(base.length);
    const accepted = c.req.header('Accept-Encoding') ?? '';
    const found = await modified(name);
    const wanted = found === undefined && !FILE.test(name) ? 'index.html' : name;
    const since = found ?? (await modified(wanted));
    if (since === undefined) {
      return wanted === 'index.html'
        ? c.text(`The client has not been built yet. Run "${commands[build]}".`, 503)
        : c.text('No such file', 404);
    }

    const change = changes[wanted];
    // The development build has hundreds of files. On the same machine, compressing them takes longer than sending them
    // uncompressed.
    const encoding = build === 'client' && COMPRESSIBLE.test(wanted) ? chooseEncoding(accepted) : '';
    const key = `${change ? base : ''} ${build} ${wanted} ${encoding} ${since}`;
    const read = async () => {
      const file = await readFile(pathOf(wanted));
      return compress[encoding](change ? Buffer.from(change(file.toString())) : file);
    };
    const body = compressed.get(key) ?? read();
    compressed.set(key, body);
    return c.body(new Uint8Array(await body), 200, {
      'Content-Type': getMimeType(wanted) ?? 'application/octet-stream',
      'Cache-Control': HASHED.test(wanted) ? CACHED_FOR_A_YEAR : 'no-cache',
      Vary: 'Accept-Encoding',
      'Content-Security-Policy': POLICY,
      'X-Content-Type-Options': 'nosniff',
      ...(encoding && { 'Content-Encoding': encoding }),
    });
  });
}

function chooseEncoding(accepted: string): Encoding {
  return (['br', 'gzip'] as const).find((encoding) => accepted.includes(encoding)) ?? '';
}
