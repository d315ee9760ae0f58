import { contactAddress } from '../../core/web-address';

/**
 * Returns the URL for an address that the user has typed: a web page, an e-mail address, a phone number with `tel:`, or
 * `#` and the name of an anchor. `undefined` if it is something else.
 */
export function linkAddress(typed: string): string | undefined {
  const address = typed.trim();
  if (/\s/.test(address)) {
    return undefined;
  }
  if (/^#./.test(address)) {
    return address;
  }
  if (/^[a-z][a-z\d+.-]*:/i.test(address)) {
    return contactAddress(address);
  }
  return contactAddress(/^[^/]+@[^/]+$/.test(address) ? `mailto:${address}` : `https://${address}`);
}
