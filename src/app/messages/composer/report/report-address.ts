import { holdsWebAddress } from '../../../core/link-address';

/**
 * Whether the text can be the URL of a report. Any web address is accepted. Without a protocol or `www.`, it has to
 * contain the id of a report.
 */
export const leadsToReport = (text: string): boolean =>
  holdsWebAddress(text) || (/^[^\s/]+\.[^\s/]+\//.test(text.trim()) && idIn(text, 'report') !== false);

/**
 * Returns the id of a report or of the workspace (`group`) that contains it, `false` if there is none. A URL has the
 * ids in its path (`/groups/ID/reports/ID`) or, for embedding, in its query (`?groupId=ID&reportId=ID`).
 */
export function idIn(address: string, kind: 'group' | 'report'): string | false {
  const [, id = false] = new RegExp(`(?:/${kind}s/|[?&]${kind}Id=)([^/?&#\\s]+)`).exec(address) ?? [];
  return id;
}
