import { webAddress } from '../../core/web-address';

/** What somebody typed as the address of a link: a page of the web, or "#" and the name of an anchor. */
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
