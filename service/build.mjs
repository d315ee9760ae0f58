import { basename } from 'node:path';
import { fileURLToPath } from 'node:url';

import { build } from 'esbuild';

const absWorkingDir = fileURLToPath(new URL('..', import.meta.url));

/** What runs in a page travels in the service's own file. */
async function forPages(entryPoints, format) {
  const { outputFiles } = await build({
    absWorkingDir,
    entryPoints,
    format,
    // Served by the service itself.
    external: ['*.svg'],
    outdir: 'dist',
    write: false,
    bundle: true,
    minify: true,
    mainFields: ['module', 'main'],
    target: 'es2022',
    logLevel: 'warning',
  });
  return outputFiles.map(({ path, text }) => [basename(path), text]);
}

const pageFiles = await Promise.all([
  forPages(
    {
      'viewer3D.min': 'service/pages/model/viewer3d.ts',
      'style.min': 'service/pages/model/style.css',
      pay: 'service/pages/pay/provider.ts',
    },
    'iife',
  ),
  forPages(
    {
      provider: 'service/pages/push/provider.ts',
      phone: 'service/pages/phone/phone.ts',
      'phone.style': 'service/pages/phone/style.css',
    },
    'esm',
  ),
]);

await build({
  absWorkingDir,
  entryPoints: ['service/main.ts'],
  outfile: 'dist/service.mjs',
  bundle: true,
  external: ['hono', '@hono/node-server', 'ws'],
  platform: 'node',
  // Of the icons' package only this form can leave out the thousands that nobody uses.
  mainFields: ['module', 'main'],
  format: 'esm',
  target: 'node20',
  define: {
    PAGE_FILES: JSON.stringify(Object.fromEntries(pageFiles.flat())),
  },
  sourcemap: 'inline',
  sourcesContent: false,
  logLevel: 'warning',
});
