import { createHash } from 'node:crypto';
import { existsSync, readFileSync, readdirSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

/** What the client is built from. Unit tests and READMEs stand among it, and change nothing of it. */
const SOURCES = [
  'src',
  'public',
  'tools',
  'angular.json',
  'package-lock.json',
  'tsconfig.json',
  'tsconfig.app.json',
];
const NO_SOURCE = /\.(spec\.ts|md)$/;

/** Builds into a folder, unless the last build there succeeded with the same sources. */
export async function bringUpToDate(folder, build) {
  // Inside of what each build empties first.
  const mark = `${folder}/built-from.txt`;
  // What changes while it is being built counts for the next time.
  const sources = digest();
  if (existsSync(mark) && readFileSync(mark, 'utf8') === sources) {
    console.log(`Nothing has changed since ${folder} was built.`);
    return;
  }
  rmSync(mark, { force: true });
  await build();
  writeFileSync(mark, sources);
}

/** By content: a time tells nothing of a file that was deleted, or that came back from another branch. */
function digest() {
  const hash = createHash('sha256');
  for (const source of SOURCES) {
    const paths = statSync(source).isDirectory()
      ? readdirSync(source, { recursive: true, withFileTypes: true })
          .filter((entry) => entry.isFile())
          .map(({ parentPath, name }) => join(parentPath, name))
          .sort()
      : [source];
    for (const path of paths.filter((path) => !NO_SOURCE.test(path))) {
      hash.update(`\n${path}\n`).update(readFileSync(path));
    }
  }
  return hash.digest('hex');
}
