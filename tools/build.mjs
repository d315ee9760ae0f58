import { readFileSync, readdirSync, writeFileSync } from 'node:fs';

import { checkFirstPage } from './first-page.mjs';
import { install, run } from './setup.mjs';

const folder = 'dist/client/browser';

install();
// One file in place of some fifteen small ones: the first page may not wait for that many requests.
process.env['NG_BUILD_OPTIMIZE_CHUNKS'] = 'true';
run('npx', 'ng', 'build');
preload();
checkFirstPage(folder);

/** Lets the page fetch its texts and its font at once, not only when the client asks for them. */
function preload() {
  const texts = Object.fromEntries(['it', 'en'].map((lang) => [lang, file('.', `locale-${lang}-`)]));
  const font = file('media', 'roboto-latin-wght-normal-');
  const page = readFileSync(`${folder}/index.html`, 'utf8')
    .replace(
      '</head>',
      `<link rel="preload" href="media/${font}" as="font" type="font/woff2" crossorigin></head>`,
    )
    // Behind a script that has to be fetched: by then the page has shown its first frame.
    .replace(
      '<script src="settings.js"></script>',
      `$&<script>(${preloadTexts})(${JSON.stringify(texts)})</script>`,
    );
  writeFileSync(`${folder}/index.html`, page);
}

/** Runs in the page. A wrong guess at the language costs a request, nothing more. */
function preloadTexts(files) {
  let lang = /^en\b/i.test(navigator.language) ? 'en' : 'it';
  try {
    lang = localStorage.getItem('LANG_CODE') || lang;
  } catch {
    // No storage, no choice made before.
  }
  const link = document.createElement('link');
  link.rel = 'modulepreload';
  link.href = files[lang];
  document.head.append(link);
}

function file(inside, start) {
  const name = readdirSync(`${folder}/${inside}`).find((name) => name.startsWith(start));
  if (!name) {
    throw new Error(`The build has no file ${start}*`);
  }
  return name;
}
