import { holdsWebAddress } from '../../../core/link-address';

/** An address that names a report is one, also without its beginning. */
export const leadsToReport = (text: string): boolean =>
  holdsWebAddress(text) || (/^[^\s/]+\.[^\s/]+\//.test(text.trim()) && idIn(text, 'report') !== false);

/** Its page has them in its path, behind their words; the address for embedding it has them in its query. */
export function idIn(address: string, thing: 'group' | 'report'): string | false {
  const [, id = false] = new RegExp(`(?:/${thing}s/|[?&]${thing}Id=)([^/?&#\\s]+)`).exec(address) ?? [];
  return id;
}
