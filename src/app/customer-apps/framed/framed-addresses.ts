import type { Params } from '@angular/router';

import { sameId } from '../../core/ids';
import { webAddress } from '../../core/web-address';
import type { FramedPages } from '../../startup/environment-globals';

/** Where an app is open. */
export interface FramedPlace {
  readonly box: number;
  /** Its word in addresses. */
  readonly app: string;
}

/** What a link may tell an app, in the order in which its pages are told. */
const VARIABLES = Array.from({ length: 10 }, (_, index) => `appVar${index + 1}`);

/** Those of its tabs. None where it is not set up. */
export function tabPages(settings: FramedPages | undefined, place: FramedPlace): readonly string[] {
  const { bases = {}, pages = [''], shorter = [] } = settings ?? {};
  const isShorter = shorter.some((box) => sameId(box, place.box));
  const base = bases[place.box];
  return pages
    .slice(0, isShorter ? -1 : undefined)
    .flatMap((page) => (base ? pageAt(base, page) : pageInFolder(settings, place, page)) ?? []);
}

/** Also where a box has its tabs elsewhere. */
export function pageInFolder(
  { base = '', folders = {} }: Partial<FramedPages> = {},
  { box, app }: FramedPlace,
  page: string | undefined,
): string | undefined {
  const folder = folders[box] ?? folders[app] ?? folders[''] ?? '';
  return page === undefined ? undefined : pageAt(base, folder + page);
}

/** What is put together wrongly may name another host, which must not get to know who opens it. */
function pageAt(base: string, path: string): string | undefined {
  const page = read(base + path);
  return page && page.origin === read(base)?.origin ? page.href : undefined;
}

/** What a link wants of an app. */
export interface Wanted {
  /** In place of that of a tab. */
  readonly page?: string;
  readonly variables: Readonly<Record<string, string>>;
}

/**
 * Anybody may have written the link. The page in it counts only if it is one of the app's own, since whoever opens it is
 * signed in there.
 */
export function wantedBy(query: Params, settings: FramedPages | undefined): Wanted {
  const { base = '', bases = {} } = settings ?? {};
  const page = read(String(query['iframeURL'] ?? ''));
  const isOwn = page && [base, ...Object.values(bases)].some((folder) => isBelow(page, folder));
  const given = VARIABLES.filter((name) => query[name]);
  return {
    page: isOwn ? page.href : undefined,
    variables: Object.fromEntries(given.map((name) => [name, String(query[name])])),
  };
}

function isBelow({ origin, pathname, username, password }: URL, base: string): boolean {
  const folder = read(base);
  const path = folder?.pathname.replace(/\/?$/, '/');
  // Some hosts decode it, or leave out what follows a ";". Only then does ".." lead out of the folder.
  const isPlain = !/%(2e|2f|5c|25)|;/i.test(pathname) && !username && !password;
  return isPlain && origin === folder?.origin && pathname.startsWith(path!);
}

/** They take the place of those that have the same name in the address already. */
export function withParameters(page: string, parameters: Readonly<Record<string, string>>): string {
  const address = new URL(page);
  Object.entries(parameters).forEach(([name, value]) => address.searchParams.set(name, value));
  // Not every page takes a "+" for a space.
  address.search = address.search.replaceAll('+', '%20');
  return address.href;
}

function read(text: string): URL | undefined {
  const address = webAddress(text);
  return address ? new URL(address) : undefined;
}
