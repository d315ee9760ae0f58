import { basename } from 'node:path';
import { fileURLToPath } from 'node:url';

import { build } from 'esbuild';

const absWorkingDir = fileURLToPath(new URL('..', import.meta.url));

/** Bundles code that runs in the browser. The service contains the result as text, see `PAGE_FILES`. */
async function forPages(entryPoints, format) {
  const { outputFiles } = await build({
    absWorkingDir,
    entryPoints,
    format,
    // The service serves images at their own URLs, so they aren't bundled.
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
  // Only the ES module of the icon package allows tree shaking, which drops thousands of unused icons.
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
