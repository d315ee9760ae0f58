import { readFileSync } from 'node:fs';
import { basename } from 'node:path';

/**
 * Visitors need few of the texts: those whose keys stand in these scripts of theirs. The others of each language become
 * a file of their own, which `Translations` fetches for whoever is signed in.
 */
export function divideTexts(scripts) {
  const words = new Set(scripts.flatMap((code) => code.match(/(?<=["'`])[\w.]+(?=["'`])/g)));
  return {
    name: 'divide-texts',
    resolveId: (name) => (name.startsWith('texts-') ? name : undefined),
    load(path) {
      const [, part, lang] = /^(locale|texts)-(it|en)\b/.exec(basename(path)) ?? [];
      if (!part) {
        return undefined;
      }
      const all = JSON.parse(readFileSync(`src/locales/locale-${lang}.json`, 'utf8'));
      const texts = pick(all, (key) => words.has(key) === (part === 'locale'));
      const rest = part === 'locale' ? `export const rest = () => import('texts-${lang}');` : '';
      return `${rest}export default ${JSON.stringify(texts)}`;
    },
  };
}

function pick(tree, isWanted, path = '') {
  const branches = Object.entries(tree).map(([key, branch]) =>
    typeof branch === 'string'
      ? [key, isWanted(path + key) ? branch : undefined]
      : [key, pick(branch, isWanted, `${path}${key}.`)],
  );
  return Object.fromEntries(branches);
}
