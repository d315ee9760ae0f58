import type { Language } from '../../../contract/basics';

const units = ['bytes', 'KB', 'MB', 'GB', 'TB', 'PB'];

/**
 * Formats a file size, such as "2 GB". Returns "?" for anything that is not a number. Only sizes with decimals depend on
 * the reader's language.
 */
export function fileSize(bytes: unknown, decimals = 0, lang: Language = 'en'): string {
  let size = parseFloat(String(bytes));
  if (!Number.isFinite(size)) {
    return '?';
  }
  let unit = 0;
  while (size >= 1024 && unit < units.length - 1) {
    size /= 1024;
    unit++;
  }
  const number = size.toLocaleString(lang, {
    minimumFractionDigits: decimals,
    maximumFractionDigits: decimals,
    useGrouping: false,
  });
  return `${number} ${units[unit]}`;
}
