import { readFileSync, readdirSync, writeFileSync } from 'node:fs';

import { install, run } from './setup.mjs';
import { bringUpToDate } from './up-to-date.mjs';

const folder = 'dist/client/browser';

install();
await bringUpToDate('dist/client', async () => {
  // These import packages, which a fresh clone has from now on.
  const { bundle, readOutputs, withImports } = await import('./bundle.mjs');
  const { checkFirstPage } = await import('./first-page.mjs');

  run('npx', 'ng', 'build');
  await bundle(folder);
  const outputs = readOutputs(folder);
  preload(withImports(outputs, [file('.', 'frame-')]));
  checkFirstPage(folder);
  checkShowcase(outputs);
});

/** Only developers have it. Its sources tell that something else has led there, its word that its app is offered. */
function checkShowcase(outputs) {
  for (const [name, { inputs }] of Object.entries(outputs)) {
    const source = Object.keys(inputs).find((path) => path.includes('/showcase/'));
    if (source || /showcase/i.test(readFileSync(`${folder}/${name}`, 'utf8'))) {
      throw new Error(`${name} holds something of the showcase: ${source ?? 'its word'}`);
    }
  }
}

/** Lets the page fetch its texts, its font and its first screen at once, not only when the client asks for them. */
function preload(neededByFrame) {
  const frame = [...neededByFrame].filter((name) => !name.startsWith('main-'));
  // A visitor's first screen comes with the client itself, and needs the first of these only.
  const scripts = Object.fromEntries(
    ['it', 'en'].map((lang) => [lang, [file('.', `locale-${lang}-`), file('.', `texts-${lang}-`), ...frame]]),
  );
  const font = file('media', 'roboto-latin-wght-normal-');
  const page = readFileSync(`${folder}/index.html`, 'utf8')
    .replace(
      '</head>',
      `<link rel="preload" href="media/${font}" as="font" type="font/woff2" crossorigin></head>`,
    )
    // Behind a script that has to be fetched: by then the page has shown its first frame.
    .replace('<script src="main-', `<script>(${preloadScripts})(${JSON.stringify(scripts)})</script>$&`);
  writeFileSync(`${folder}/index.html`, page);
}

/** Runs in the page, which has found out its language. */
function preloadScripts(scripts) {
  let isSignedIn = false;
  try {
    isSignedIn = !!localStorage.getItem('authToken');
  } catch {
    // No storage, and no session.
  }
  const files = scripts[document.documentElement.lang];
  for (const file of isSignedIn ? files : files.slice(0, 1)) {
    const link = document.createElement('link');
    link.rel = 'modulepreload';
    link.href = file;
    document.head.append(link);
  }
}

function file(inside, start) {
  const name = readdirSync(`${folder}/${inside}`).find((name) => name.startsWith(start));
  if (!name) {
    throw new Error(`The build has no file ${start}*`);
  }
  return name;
}
