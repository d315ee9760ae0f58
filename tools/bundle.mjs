import { readFileSync, rmSync, writeFileSync } from 'node:fs';
import { basename } from 'node:path';

import { rolldown } from 'rolldown';

import { divideTexts } from './divide-texts.mjs';
import { ground } from './floors.mjs';

/** What comes with a page for visitors, and with every signed-in one: each is loaded by an import of its own. */
const VISITORS = [/^src\/main\.ts$/, /^src\/app\/public\//, /^src\/app\/frame\/vn-wizard-frame\.ts$/];
const FRAME = ['first-questions', 'vn-layout', 'vn-page-frame', 'header/vn-user-menu'].map(
  (name) => new RegExp(`^src/app/frame/${name}\\.ts$`),
);

/**
 * The compiler leaves each piece of shared code in a small file of its own. Here they become one for the first page, one
 * that every signed-in screen needs, one with what these have in common with the pages for visitors, and one for each
 * thing that is opened later.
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
  const visitors = neededBy(VISITORS);
  const frame = neededBy(FRAME);
  const main = scripts.find((name) => outputs[name].entryPoint === 'src/main.ts');
  const first = withImports(outputs, [main]);
  const isForBoth = (name) => frame.has(name) && visitors.has(name) && !first.has(name);
  // Also what is opened later, as long as nobody comes to one of these.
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
    // All icons are one module: this way only those of the frame come with it.
    optimization: { inlineConst: { mode: 'all', pass: 1 } },
    preserveEntrySignatures: 'allow-extension',
    plugins: [
      // The login page is no entry of its own: it comes with the client.
      divideTexts({
        login: codeWithout(...FRAME, ...VISITORS, areas()),
        visitors: codeWithout(...FRAME, areas('public')),
      }),
      { name: 'fetch-first', renderChunk: fetchFirst },
    ],
  });
  const { output } = await build.generate({
    // The compiler has done the rest. It shortens names too, but in each file by itself.
    minify: { mangle: true, compress: false },
    entryFileNames: 'main-[hash].js',
    chunkFileNames: ({ name }) => `${name.replace(/-[A-Z0-9]{8}$/, '')}-[hash].js`,
    codeSplitting: {
      // What visitors need as well stays out of it, or they would load all of it.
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

/** The pages of all areas but these. */
function areas(...others) {
  return new RegExp(`^src/app/(?!(${['frame', ...ground, ...others].join('|')})/)[\\w-]+/`);
}

const COMES_WITH_PAGE = /^(main|frame|locale)-/;

/**
 * A page that was refused a script once never asks for it again, however often it is imported. So everything that is
 * opened later is fetched before it is imported: what did not come can be tried again.
 */
function fetchFirst(code, { isEntry }, _, { chunks }) {
  const later = code.replace(/import\("\.\/([^"]+)"\)/g, (load, name) => {
    const files = [...withAll([name], (file) => chunks[file].imports)].filter(
      (file) => !COMES_WITH_PAGE.test(file),
    );
    return COMES_WITH_PAGE.test(name) ? load : `vontrelFetch(${JSON.stringify(files)}).then(() => ${load})`;
  });
  return isEntry ? `globalThis.vontrelFetch = (${fetchScripts})(import.meta.url);\n${later}` : later;
}

/** Runs in the page. */
function fetchScripts(main) {
  const fetched = new Map();
  const fetchOne = async (file) => {
    const reply = await fetch(new URL(file, main));
    if (!reply.ok) {
      throw new Error(`${file}: ${reply.status}`);
    }
    await reply.arrayBuffer();
  };
  const fetchOnce = (file) => {
    if (!fetched.has(file)) {
      const coming = fetchOne(file);
      fetched.set(file, coming);
      coming.catch(() => fetched.delete(file));
    }
    return fetched.get(file);
  };
  // A phone shell may keep them where only scripts can be had from, and no connection can break.
  const isFromNetwork = main.startsWith('http');
  return (files) => Promise.all(isFromNetwork ? files.map(fetchOnce) : []);
}

/** What the compiler has told of its files, told of ours. */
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

/** These files and all that the browser would have to fetch for them. */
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
