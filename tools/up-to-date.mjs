import { createHash } from 'node:crypto';
import { existsSync, readFileSync, readdirSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

/** Files that the build depends on, except unit tests and READMEs. */
const SOURCES = [
  'src',
  'public',
  'tools',
  '.browserslistrc',
  'angular.json',
  'package-lock.json',
  'tsconfig.json',
  'tsconfig.app.json',
];
/** Files that no build reads. The last ones belong to open editors. */
const NO_SOURCE = /\.(spec\.ts|md|sw\w)$|[~#]$/;

/** Runs a build, unless the last successful one in this folder had the same sources. */
export async function bringUpToDate(folder, build) {
  // Inside the output folder, so that a new build deletes the mark.
  const mark = `${folder}/built-from.txt`;
  // Computed before the build: a change made during the build then causes another one.
  const sources = digest(SOURCES);
  if (existsSync(mark) && readFileSync(mark, 'utf8') === sources) {
    console.log(`Nothing has changed since ${folder} was built.`);
    return;
  }
  rmSync(mark, { force: true });
  await build();
  writeFileSync(mark, sources);
}

/**
 * Hash of the contents of files and folders. Modification times would miss deleted files and files from another branch.
 */
export function digest(sources) {
  const hash = createHash('sha256');
  for (const source of sources) {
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
