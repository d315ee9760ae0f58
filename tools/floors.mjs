import { dirname, relative, resolve, sep } from 'node:path';
import { fileURLToPath } from 'node:url';

const root = fileURLToPath(new URL('..', import.meta.url));

/** From top to bottom. Whatever other folder there is in the client is an area, and stands on them. */
export const ground = ['ui', 'stores', 'core', 'session', 'startup'];

const WHERE = 'Where it belongs is told in docs/design.md, "The house".';

/** The room of the house that a file stands in: 'frame', 'messages', or 'the top' for what puts all together. */
function roomOf(file) {
  const [first, second, third, ...deeper] = relative(root, file).split(sep);
  if (first !== 'src') {
    return first;
  }
  return second === 'app' && deeper.length > 0 ? third : second === 'contract' ? second : 'the top';
}

/** What is wrong with an import, if anything. */
export function wrongImport(from, to) {
  const [room, other] = [roomOf(from), roomOf(to)];
  if (room === other || other === 'contract' || relative(root, to).startsWith(`src${sep}locales`)) {
    return undefined;
  }
  if (room === 'contract' || relative(root, from).split(sep)[0] !== 'src') {
    return `"${room}" knows nothing of the client but its contract.`;
  }
  if (room === 'the top' || (room === 'frame' && other !== 'the top')) {
    return undefined;
  }
  const [floor, otherFloor] = [ground.indexOf(room), ground.indexOf(other)];
  if (floor < 0 && otherFloor < 0 && other !== 'frame' && other !== 'the top') {
    return `Areas don't know each other: "${room}" meets "${other}" through the open box, events and what both stand on. ${WHERE}`;
  }
  return otherFloor > floor ? undefined : `"${room}" may not know "${other}", which lies above it. ${WHERE}`;
}

/** For the linter: also of code that is loaded later, and of types. */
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
