import type { Type } from '@angular/core';

import type { PageKey } from '../core/app-record';

type Page = () => Promise<Type<unknown>>;

/** The page of each app, its code loaded on first use. What is not named here is not in this client yet. */
const pages: Partial<Record<PageKey, Page>> = {
  'box-dashboard': () => import('../navigation/home/vn-box-home').then((m) => m.VnBoxHome),
  contexts: () => import('../navigation/lists/vn-contexts').then((m) => m.VnContexts),
  'oxel-dashboard': () => import('../navigation/home/vn-welcome').then((m) => m.VnWelcome),
  places: () => import('../navigation/lists/vn-place-app').then((m) => m.VnPlaceApp),
};

const notBuilt: Page = () => import('./vn-not-built').then((m) => m.VnNotBuilt);

export function loadPage(key: PageKey | undefined): Promise<Type<unknown>> {
  const page = (key && pages[key]) ?? notBuilt;
  return page();
}
