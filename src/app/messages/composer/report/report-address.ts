import { holdsWebAddress } from '../../../core/link-address';

/** Whether the text holds a web URL. `https://` may be missing if the URL names a report. */
export const leadsToReport = (text: string): boolean =>
  holdsWebAddress(text) || (/^[^\s/]+\.[^\s/]+\//.test(text.trim()) && idIn(text, 'report') !== false);

/**
 * Returns the id of a group or report from a URL, or `false`. The URL of a report's page has it in its path
 * (`/reports/ID`), the URL for embedding in its query (`?reportId=ID`).
 */
export function idIn(address: string, kind: 'group' | 'report'): string | false {
  const [, id = false] = new RegExp(`(?:/${kind}s/|[?&]${kind}Id=)([^/?&#\\s]+)`).exec(address) ?? [];
  return id;
}
