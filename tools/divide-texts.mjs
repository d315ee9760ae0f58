import { readFileSync } from 'node:fs';
import { basename } from 'node:path';

/**
 * Splits the texts, so that visitors load only those whose keys occur in their scripts. The texts of the login page are
 * in the main script, those of the other public pages and of the signed-in screens in files that `Translations` loads.
 */
export function divideTexts({ login, visitors }) {
  const [atLogin, forVisitors] = [login, visitors].map(wordsOf);
  const parts = {
    locale: (key) => atLogin.has(key),
    visitors: (key) => forVisitors.has(key) && !atLogin.has(key),
    texts: (key) => !atLogin.has(key),
  };
  const partOf = (name) => /^(locale|visitors|texts)-(it|en)\b/.exec(name) ?? [];
  return {
    name: 'divide-texts',
    resolveId: (name) => (partOf(name)[1] ? name : undefined),
    load(path) {
      const [, part, lang] = partOf(basename(path));
      if (!part) {
        return undefined;
      }
      const texts = JSON.parse(readFileSync(`src/locales/locale-${lang}.json`, 'utf8'));
      const more = [
        part === 'locale' && `visitors: () => import('visitors-${lang}')`,
        part !== 'texts' && `all: () => import('texts-${lang}')`,
      ].filter(Boolean);
      return `export const more = {${more}}; export default ${JSON.stringify(pick(texts, parts[part]))}`;
    },
  };
}

function wordsOf(scripts) {
  return new Set(scripts.flatMap((code) => code.match(/(?<=["'`])[\w.]+(?=["'`])/g)));
}

function pick(tree, isWanted, path = '') {
  const branches = Object.entries(tree).flatMap(([key, branch]) => {
    if (typeof branch === 'string') {
      return isWanted(path + key) ? [[key, branch]] : [];
    }
    const picked = pick(branch, isWanted, `${path}${key}.`);
    return Object.keys(picked).length > 0 ? [[key, picked]] : [];
  });
  return Object.fromEntries(branches);
}
