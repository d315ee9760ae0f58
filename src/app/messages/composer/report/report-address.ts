import { holdsWebAddress } from '../../../core/link-address';

/**
 * Whether the text can be the URL of a report. Any web address is accepted. Without a protocol or `www.`, it has to
 * contain the id of a report.
 */
export const leadsToReport = (text: string): boolean =>
  holdsWebAddress(text) || (/^[^\s/]+\.[^\s/]+\//.test(text.trim()) && idIn(text, 'report') !== false);

/**
 * Returns the id of a group or a report from a URL, or `false`. The URL of a report's page contains it in the path
 * (`/reports/ID`), the URL for embedding in the query (`?reportId=ID`).
 */
export function idIn(address: string, kind: 'group' | 'report'): string | false {
  const [, id = false] = new RegExp(`(?:/${kind}s/|[?&]${kind}Id=)([^/?&#\\s]+)`).exec(address) ?? [];
  return id;
}
