import { dirname, relative, resolve, sep } from 'node:path';
import { fileURLToPath } from 'node:url';

const root = fileURLToPath(new URL('..', import.meta.url));

/** Folders that all areas may use, from top to bottom. */
export const ground = ['ui', 'stores', 'core', 'session', 'startup'];

/** The floors of the client, from top to bottom. A folder may import only from floors below its own. */
const house = ['the top', 'frame', 'showcase', 'unused', 'the areas', ...ground];

/** Every folder without a floor of its own is an area. */
const floorOf = (folder) => house.indexOf(house.includes(folder) ? folder : 'the areas');

const WHERE = 'Where it belongs is told in docs/design.md, "The house".';

/**
 * The folder that decides what a file may import: 'frame', 'messages', or 'the top' for the files directly in
 * `src/app`.
 */
function folderOf(file) {
  const [first, second, third, ...deeper] = relative(root, file).split(sep);
  if (first !== 'src') {
    return first;
  }
  return second === 'app' && deeper.length > 0 ? third : second === 'contract' ? second : 'the top';
}

/** Returns why a file may not import another one, or `undefined` if it may. */
export function wrongImport(from, to) {
  const [folder, other] = [folderOf(from), folderOf(to)];
  if (folder === other || other === 'contract' || relative(root, to).startsWith(`src${sep}locales`)) {
    return undefined;
  }
  const isOutside = relative(root, from).split(sep)[0] !== 'src';
  if (isOutside && other === 'tools') {
    return undefined;
  }
  if (folder === 'contract' || isOutside) {
    return `"${folder}" knows nothing of the client but its contract.`;
  }
  if (other === 'unused' && folder !== 'showcase') {
    return `No page uses "unused". Move what you need to the folder that displays it. ${WHERE}`;
  }
  if (folder === 'the top' || floorOf(other) > floorOf(folder)) {
    return undefined;
  }
  return floorOf(other) === floorOf(folder)
    ? `Areas don't know each other: "${folder}" meets "${other}" through the open box, events and what both stand on. ${WHERE}`
    : `"${folder}" may not know "${other}", which lies above it. ${WHERE}`;
}

/** ESLint rule for all kinds of imports, including dynamic and type imports. */
export const floors = {
  create(context) {
    const check = (source) => {
      if (typeof source?.value === 'string' && source.value.startsWith('.')) {
        const message = wrongImport(context.filename, resolve(dirname(context.filename), source.value));
        if (message) {
          context.report({ node: source, message });
        }
      }
    };
    return {
      ImportDeclaration: ({ source }) => check(source),
      ExportNamedDeclaration: ({ source }) => check(source),
      ExportAllDeclaration: ({ source }) => check(source),
      ImportExpression: ({ source }) => check(source),
      TSImportType: ({ source }) => check(source),
    };
  },
};
