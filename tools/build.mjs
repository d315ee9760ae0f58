import { readFileSync, readdirSync, writeFileSync } from 'node:fs';

import { install, run } from './setup.mjs';
import { bringUpToDate } from './up-to-date.mjs';

const folder = 'dist/client/browser';

install();
await bringUpToDate('dist/client', async () => {
  // Imported here and not above, because these modules need npm packages that `install` may only just have installed.
  const { bundle, readOutputs, withImports } = await import('./bundle.mjs');
  const { checkFirstPage } = await import('./first-page.mjs');

  run('npx', 'ng', 'build');
  await bundle(folder);
  const outputs = readOutputs(folder);
  preload(withImports(outputs, [file('.', 'frame-')]));
  checkFirstPage(folder);
  checkShowcase(outputs);
});

/**
 * Fails if the production build contains the showcase, which is only for developers, or views that only the showcase
 * displays. Looks for their source files, and for the name of the showcase in the code.
 */
function checkShowcase(outputs) {
  for (const [name, { inputs }] of Object.entries(outputs)) {
    const source = Object.keys(inputs).find((path) => /src\/app\/(showcase|unused)\//.test(path));
    if (source || /showcase/i.test(readFileSync(`${folder}/${name}`, 'utf8'))) {
      throw new Error(`${name} holds something of the showcase: ${source ?? 'its word'}`);
    }
  }
}

/** Adds preload tags to the page, so that texts, font and first screen are fetched before the client asks for them. */
function preload(neededByFrame) {
  const frame = [...neededByFrame].filter((name) => !name.startsWith('main-'));
  // The first file contains the texts of the login page. Without a session it is the only one to preload, since the
  // login page itself is part of the main script.
  const scripts = Object.fromEntries(
    ['it', 'en'].map((lang) => [lang, [file('.', `locale-${lang}-`), file('.', `texts-${lang}-`), ...frame]]),
  );
  const font = file('media', 'roboto-latin-wght-normal-');
  const page = readFileSync(`${folder}/index.html`, 'utf8')
    .replace(
      '</head>',
      `<link rel="preload" href="media/${font}" as="font" type="font/woff2" crossorigin></head>`,
    )
    // Runs after the external `settings.js`. While that loads, the browser has painted the page's first frame.
    .replace('<script src="main-', `<script>(${preloadScripts})(${JSON.stringify(scripts)})</script>$&`);
  writeFileSync(`${folder}/index.html`, page);
}

/**
 * Runs in the page, where `<html lang>` already holds the user's language.
 *
 * After an expired session, the files of the first screen are only fetched into the browser's cache, while the user signs in.
 * If one were requested as a module and never arrived, the browser would wait for it after every login.
 */
function preloadScripts(scripts) {
  let expiry = 0;
  try {
    const payload = localStorage.getItem('authToken').split('.')[1];
    expiry = JSON.parse(atob(payload.replace(/-/g, '+').replace(/_/g, '/'))).exp * 1000;
  } catch {
    // No storage, or no session.
  }
  const files = scripts[document.documentElement.lang];
  (expiry ? files : files.slice(0, 1)).forEach((file, index) => {
    const link = document.createElement('link');
    link.rel = index === 0 || expiry > Date.now() ? 'modulepreload' : 'prefetch';
    link.href = file;
    document.head.append(link);
  });
}

function file(inside, start) {
  const name = readdirSync(`${folder}/${inside}`).find((name) => name.startsWith(start));
  if (!name) {
    throw new Error(`The build has no file ${start}*`);
  }
  return name;
}
