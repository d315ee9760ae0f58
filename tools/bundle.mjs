import { readFileSync, rmSync, writeFileSync } from 'node:fs';
import { basename } from 'node:path';

import { rolldown } from 'rolldown';

import { divideTexts } from './divide-texts.mjs';
import { ground } from './floors.mjs';

/**
 * Entry points of the pages for visitors, and below those of every signed-in page. Each is loaded by a dynamic import.
 */
const VISITORS = [/^src\/main\.ts$/, /^src\/app\/public\//, /^src\/app\/frame\/vn-wizard-frame\.ts$/];
const FRAME = ['first-questions', 'vn-layout', 'vn-page-frame', 'header/sign-out', 'header/vn-user-menu'].map(
  (name) => new RegExp(`^src/app/frame/${name}\\.ts$`),
);
/** The dialog that tells that other code is loading or missing. It has to come with every page. */
const LOADING_DIALOG = /^src\/app\/ui\/dialogs\/vn-loading-dialog\.ts$/;

/**
 * Merges the many small files that the compiler creates for shared code. The result is one file for the first page, one
 * for all signed-in screens, one for code that these share with the pages for visitors, and one for each feature that
 * is loaded later.
 */
export async function bundle(folder) {
  const outputs = readOutputs(folder);
  const scripts = Object.keys(outputs).filter((name) => name.endsWith('.js'));
  const neededBy = (entries) =>
    withImports(
      outputs,
      entries.flatMap((entry) => {
        const found = scripts.filter((name) => entry.test(outputs[name].entryPoint ?? ''));
        if (found.length === 0) {
          throw new Error(`Nothing is loaded by itself from ${entry}: has it moved? See tools/bundle.mjs`);
        }
        return found;
      }),
    );
  const visitors = neededBy([...VISITORS, LOADING_DIALOG]);
  const frame = neededBy([...FRAME, LOADING_DIALOG]);
  const main = scripts.find((name) => outputs[name].entryPoint === 'src/main.ts');
  const first = withImports(outputs, [main]);
  const isForBoth = (name) => frame.has(name) && visitors.has(name) && !first.has(name);
  // All code that can be loaded without opening one of the given pages, including lazy-loaded features.
  const codeWithout = (...pages) =>
    [
      ...withAll([main], (name) =>
        outputs[name].imports
          .map(({ path }) => path)
          .filter((path) => !pages.some((page) => page.test(outputs[path].entryPoint ?? ''))),
      ),
    ].map((name) => readFileSync(`${folder}/${name}`, 'utf8'));

  const build = await rolldown({
    input: `${folder}/${main}`,
    // Inlines the icons, which are constants of one module. Otherwise every signed-in page would load all of them.
    optimization: { inlineConst: { mode: 'all', pass: 1 } },
    preserveEntrySignatures: 'allow-extension',
    plugins: [
      // The login page has no entry point of its own, because it is part of the main script.
      divideTexts({
        login: codeWithout(...FRAME, ...VISITORS, areas()),
        visitors: codeWithout(...FRAME, areas('public')),
      }),
      { name: 'fetch-first', renderChunk: fetchFirst },
    ],
  });
  const { output } = await build.generate({
    // The compiler has only minified each file by itself.
    minify: true,
    entryFileNames: 'main-[hash].js',
    chunkFileNames: ({ name }) => `${name.replace(/-[A-Z0-9]{8}$/, '')}-[hash].js`,
    codeSplitting: {
      // Keeps code that visitors need out of the frame's file, or they would have to load all of it.
      includeDependenciesRecursively: false,
      groups: [
        { name: 'frame', test: (path) => frame.has(basename(path)) && !visitors.has(basename(path)) },
        { name: 'shared', test: (path) => isForBoth(basename(path)) },
      ],
    },
  });
  await build.close();

  scripts.forEach((name) => rmSync(`${folder}/${name}`));
  output.forEach(({ fileName, code }) => writeFileSync(`${folder}/${fileName}`, code));
  const page = readFileSync(`${folder}/index.html`, 'utf8')
    .replace(/<link rel="modulepreload"[^>]*>/g, '')
    .replace(main, output.find(({ isEntry }) => isEntry).fileName);
  writeFileSync(`${folder}/index.html`, page);
  writeFileSync(`${folder}/../stats.json`, JSON.stringify({ outputs: merged(output, outputs) }));
}

/** Matches the source files of all areas except the given ones. */
function areas(...others) {
  return new RegExp(`^src/app/(?!(${['frame', ...ground, ...others].join('|')})/)[\\w-]+/`);
}

/**
 * Browsers remember a failed module import and never request that file again. Lazy-loaded files are therefore fetched
 * before they are imported, so that a failed download can be retried.
 */
function fetchFirst(code, { isEntry, fileName }, _, { chunks }) {
  const importsOf = (file) => chunks[file].imports;
  const loaded = withAll([fileName], importsOf);
  const later = code.replace(/import\("\.\/([^"]+)"\)/g, (load, name) => {
    const files = [...withAll([name], importsOf)].filter((file) => !loaded.has(file));
    return `vontrelFetch(${JSON.stringify(files)}).then(() => ${load})`;
  });
  return isEntry ? `globalThis.vontrelFetch = (${fetchScripts})(import.meta.url);\n${later}` : later;
}

/** Runs in the page. */
function fetchScripts(main) {
  const fetched = {};
  const fetchOne = async (file) => {
    const download = new AbortController();
    let silence;
    // Slow downloads may take longer than half a minute, but not without receiving anything.
    const next = (part) => {
      clearTimeout(silence);
      silence = setTimeout(() => download.abort(), 30_000);
      return part;
    };
    try {
      const { ok, status, body } = await next(fetch(new URL(file, main), { signal: download.signal }));
      if (!ok) {
        throw new Error(`${file}: ${status}`);
      }
      const parts = body.getReader();
      while (!(await next(parts.read())).done);
    } catch (failure) {
      delete fetched[file];
      throw failure;
    }
  };
  // `index.html` preloads the files of the first screen, and offers to reload the page if they don't arrive.
  const isPreloaded = (file) => document.querySelector(`[rel=modulepreload][href="${file}"]`);
  // The phone shell may serve the files from a scheme that `fetch` can't read. They are on the device, so that no
  // download can fail.
  const isFromNetwork = main.startsWith('http');
  const fetchOnce = (file) => (fetched[file] ??= isPreloaded(file) ?? fetchOne(file));
  return (files) => Promise.all(isFromNetwork ? files.map(fetchOnce) : []);
}

/** Metadata of the merged files, in the format of the compiler's `stats.json`. */
function merged(output, outputs) {
  return Object.fromEntries(
    output.map(({ fileName, imports, moduleIds }) => [
      fileName,
      {
        imports: imports.map((path) => ({ path, kind: 'import-statement' })),
        inputs: Object.assign({}, ...moduleIds.map((path) => outputs[basename(path)]?.inputs)),
      },
    ]),
  );
}

export function readOutputs(folder) {
  return JSON.parse(readFileSync(`${folder}/../stats.json`, 'utf8')).outputs;
}

/** The given files and all files that they import statically. */
export function withImports(outputs, names) {
  return withAll(names, (name) =>
    outputs[name].imports.filter(({ kind }) => kind === 'import-statement').map(({ path }) => path),
  );
}

function withAll(names, importsOf) {
  const all = new Set(names);
  for (const name of all) {
    importsOf(name).forEach((path) => all.add(path));
  }
  return all;
}
