import { basename } from 'node:path';
import { fileURLToPath } from 'node:url';

import { build } from 'esbuild';

const absWorkingDir = fileURLToPath(new URL('..', import.meta.url));

// Runs in the page, and travels in the service's own file.
const modelViewer = await build({
  absWorkingDir,
  entryPoints: {
    'viewer3D.min': 'service/viewers/model/viewer3d.ts',
    'style.min': 'service/viewers/model/style.css',
  },
  outdir: 'dist',
  write: false,
  bundle: true,
  minify: true,
  mainFields: ['module', 'main'],
  target: 'es2022',
  logLevel: 'warning',
});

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
    MODEL_VIEWER: JSON.stringify(
      Object.fromEntries(modelViewer.outputFiles.map(({ path, text }) => [basename(path), text])),
    ),
  },
  sourcemap: 'inline',
  sourcesContent: false,
  logLevel: 'warning',
});
