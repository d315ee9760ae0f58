import { fileURLToPath } from 'node:url';

import { build } from 'esbuild';

await build({
  absWorkingDir: fileURLToPath(new URL('..', import.meta.url)),
  entryPoints: ['service/main.ts'],
  outfile: 'dist/service.mjs',
  bundle: true,
  external: ['hono', '@hono/node-server', 'ws'],
  platform: 'node',
  // Of the icons' package only this form can leave out the thousands that nobody uses.
  mainFields: ['module', 'main'],
  format: 'esm',
  target: 'node20',
  sourcemap: 'inline',
  sourcesContent: false,
  logLevel: 'warning',
});
