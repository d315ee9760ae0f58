import type { Params } from '@angular/router';

import { sameId } from '../../core/ids';
import { webAddress } from '../../core/web-address';
import type { FramedPages } from '../../startup/environment-globals';

/** The box and the app in which an embedded page is opened. */
export interface FramedPlace {
  readonly box: number;
  /** Name of the app in URLs. */
  readonly app: string;
}

/** Query parameters of a link that are passed on to the embedded page, in this order. */
const LINK_VARIABLES = Array.from({ length: 10 }, (_, index) => `appVar${index + 1}`);

/**
 * URLs of the embedded pages, one for each tab. Some boxes lack the last tab. Empty if the settings have no pages for
 * this app.
 */
export function tabPages(settings: FramedPages | undefined, place: FramedPlace): readonly string[] {
  const { bases = {}, pages = [''], shorter = [] } = settings ?? {};
  const isShorter = shorter.some((box) => sameId(box, place.box));
  const base = bases[place.box];
  return pages
    .slice(0, isShorter ? -1 : undefined)
    .flatMap((page) => (base ? pageAt(base, page) : pageInFolder(settings, place, page)) ?? []);
}

/** URL of a page in the folder that the settings define for the box or, if there is none, for the app. */
export function pageInFolder(
  { base = '', folders = {} }: Partial<FramedPages> = {},
  { box, app }: FramedPlace,
  page: string | undefined,
): string | undefined {
  const folder = folders[box] ?? folders[app] ?? folders[''] ?? '';
  return page === undefined ? undefined : pageAt(base, folder + page);
}

/**
 * Returns `undefined` if a mistake in the settings leads to another host, since the user's token would be sent there.
 */
function pageAt(base: string, path: string): string | undefined {
  const page = parseUrl(base + path);
  return page && page.origin === parseUrl(base)?.origin ? page.href : undefined;
}

/** What a link asks an embedded app to show. */
export interface LinkRequest {
  /** URL to open instead of the page of the tab. */
  readonly page?: string;
  /** The URL in the link, which the embedded page gets as a parameter even if it can't be opened. */
  readonly iframeURL?: string;
  readonly variables: Readonly<Record<string, string>>;
}

/**
 * Reads the query parameters of a link. Anybody may have written the link, and the page that it opens receives the
 * user's token. Therefore a page outside of the app is never opened.
 */
export function readLink(query: Params, settings: FramedPages | undefined): LinkRequest {
  const { base = '', bases = {} } = settings ?? {};
  const iframeURL = String(query['iframeURL'] ?? '');
  const page = parseUrl(iframeURL);
  const isOwn = page && [base, ...Object.values(bases)].some((folder) => isBelow(page, folder));
  const passedOn = LINK_VARIABLES.filter((name) => query[name]);
  return {
    page: isOwn ? page.href : undefined,
    ...(iframeURL && { iframeURL }),
    variables: Object.fromEntries(passedOn.map((name) => [name, String(query[name])])),
  };
}

function isBelow({ origin, pathname, username, password }: URL, base: string): boolean {
  const folder = parseUrl(base);
  const path = folder?.pathname.replace(/\/?$/, '/');
  // Some hosts decode dots and slashes, or drop what follows a ";". A hidden ".." could then lead out of the folder.
  const isPlain = !/%(2e|2f|5c|25)|;/i.test(pathname) && !username && !password;
  return isPlain && origin === folder?.origin && pathname.startsWith(path!);
}

/**
 * Adds query parameters to a URL, or replaces those that it has already. A page whose routes are in the fragment, such as
 * "#/orders", reads only the query there.
 */
export function withParameters(page: string, parameters: Readonly<Record<string, string>>): string {
  const address = new URL(page);
  const [, route, queryOfRoute] = /^(#\/[^?]*)\??(.*)$/.exec(address.hash) ?? [];
  const query = new URLSearchParams(route ? queryOfRoute : address.search);
  Object.entries(parameters).forEach(([name, value]) => query.set(name, value));
  // Not every page reads a "+" as a space.
  const written = String(query).replaceAll('+', '%20');
  if (route) {
    address.hash = route + (written && `?${written}`);
  } else {
    address.search = written;
  }
  return address.href;
}

function parseUrl(text: string): URL | undefined {
  const address = webAddress(text);
  return address ? new URL(address) : undefined;
}
