import { webAddress } from '../../core/web-address';

/**
 * Returns the URL for an address that the user has typed: a web page, or `#` and the name of an anchor. `undefined` if
 * the address is neither.
 */
export function linkAddress(typed: string): string | undefined {
  const address = typed.trim();
  if (/\s/.test(address)) {
    return undefined;
  }
  if (/^#./.test(address)) {
    return address;
  }
  return webAddress(/^[a-z][a-z\d+.-]*:/i.test(address) ? address : `https://${address}`);
}
