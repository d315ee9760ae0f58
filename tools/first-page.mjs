import { readFileSync, readdirSync } from 'node:fs';
import { gzipSync } from 'node:zlib';

import { readOutputs, withImports } from './bundle.mjs';
import { ground } from './floors.mjs';

/** Compressed bytes that the login page may load. Every new user waits for them, often on a phone. */
export const LIMIT = { script: 125_000, all: 200_000 };
const SIGNED_IN_CODE = new RegExp(
  `src/app/(?!(${['public', ...ground].join('|')})/)[\\w-]+/|node_modules/@(mdi|angular/(cdk|material))/`,
);

/**
 * Checks the login page as loaded with an empty cache: its compressed size, and that it contains no code of signed-in
 * screens.
 */
export function checkFirstPage(folder) {
  const page = readFileSync(`${folder}/index.html`, 'utf8');
  const named = [...page.matchAll(/(?:src|href)="([^"]+\.(?:js|css|svg|woff2))"/g)]
    .map((match) => match[1])
    // Belongs to the deployment, and isn't part of the build.
    .filter((name) => name !== 'settings.js');
  const texts = readdirSync(folder).find((name) => name.startsWith('locale-it-'));
  const outputs = readOutputs(folder);
  // Includes the static imports of each script, however the code is split into files.
  const scripts = [...named, texts].filter((name) => name in outputs);
  const files = [...new Set([...named, ...withImports(outputs, scripts)])];

  const size = (names) =>
    names.reduce((sum, name) => sum + gzipSync(readFileSync(`${folder}/${name}`)).length, 0);
  const script = size(files.filter((name) => name.endsWith('.js')));
  const all = size(['index.html', ...files]);
  const found = `${kB(script)} of script, ${kB(all)} in all`;
  console.log(`First page: ${found}`);
  if (script > LIMIT.script || all > LIMIT.all) {
    throw new Error(
      `The first page loads ${found}. It may load ${kB(LIMIT.script)} of script, ${kB(LIMIT.all)} in all. ` +
        'If what was added is worth it, raise LIMIT in tools/first-page.mjs',
    );
  }

  const strangers = files
    .flatMap((name) => Object.keys(outputs[name]?.inputs ?? {}))
    .filter((source) => SIGNED_IN_CODE.test(source));
  if (strangers.length > 0) {
    throw new Error(`The first page loads code of signed-in screens: ${strangers.join(', ')}`);
  }
}

function kB(bytes) {
  return `${(bytes / 1000).toFixed(1)} kB`;
}
