/*
 * Maps the id of an app to a function that loads the component of its page. Most entries import
 * their code on demand, and several ids can share one loader. loadPage is the only way in: it
 * looks among the showcase pages first and then among the regular ones.
 */
import type { Type } from '@angular/core';

import {
  ALL_PEOPLE,
  AppId,
  BOX_DASHBOARD,
  CONTEXTS,
  COURSES,
  DIZURIZEV,
  DOCUMENTS,
  FRAMED_APPS,
  GALLERY,
  GROUPS,
  INVITATIONS,
  KELTO_GLOBAL,
  MACHINES,
  MESSAGES,
  MORVIK_APPS,
  MY_OXELS,
  NOTES,
  OXEL_DASHBOARD,
  PEOPLE,
  PLANNER,
  PRODUCTS,
  RECORDS,
  REPORT_COSTING,
  RIDIRER,
  RILVANO,
  SHOP,
  SHOWCASE,
  TASKS,
} from '../core/apps';
import { VnOxelSummary } from '../dashboard/vn-oxel-summary';
import { VnPlaceSummary } from '../dashboard/vn-place-summary';

/**
 * A function rather than a promise, so that building the table doesn't start any import. Repeated
 * calls are cheap, since the browser keeps a module once it is loaded.
 */
type Page = () => Promise<Type<unknown>>;

/**
 * Loaders with a name serve more than one id. This one is the page of both PEOPLE and ALL_PEOPLE.
 */
const people: Page = () => import('../people/vn-people-app').then((m) => m.VnPeopleApp);
const shop: Page = () => import('../shop/vn-shop').then((m) => m.VnShop);
const machine: Page = () => import('../customer-apps/machines/vn-machine').then((m) => m.VnMachine);
const morvik: Page = () => import('../customer-apps/morvik/vn-morvik').then((m) => m.VnMorvik);
const framedApp: Page = () => import('../customer-apps/framed/vn-framed-app').then((m) => m.VnFramedApp);

/**
 * Gives every id in a list the same loader: the ids 7 and 8 become { 7: page, 8: page }.
 * Object.fromEntries forgets which keys exist, so the cast restores them. The compiler needs them
 * to check that the table below is complete.
 */
const sharedPage = <Id extends number>(ids: readonly Id[], page: Page) =>
  Object.fromEntries(ids.map((id) => [id, page])) as Record<Id, Page>;

/**
 * Apps with a page. Messages are displayed beside every page, and app 24 ("VO Darazer") has the same URL as the
 * courses, whose page opens instead.
 */
type AppWithPage = Exclude<AppId, typeof MESSAGES | 24>;

/**
 * Page of each app, loaded on first use. Only the two dashboards are loaded together with the layout around them, since
 * nearly every visit starts on one of them.
 */
const pages: Readonly<Record<AppWithPage, Page>> = {
  // The key type demands an entry for each AppWithPage, so a new app id without a page doesn't
  // compile until it is added here or excluded from that type.
  [CONTEXTS]: () => import('../navigation/lists/vn-contexts').then((m) => m.VnContexts),
  [GROUPS]: () => import('../people/groups/vn-groups-app').then((m) => m.VnGroupsApp),
  [PEOPLE]: people,
  [GALLERY]: () => import('../content/gallery/vn-media').then((m) => m.VnMedia),
  [NOTES]: () => import('../content/notes/vn-postick').then((m) => m.VnPostick),
  [TASKS]: () => import('../content/tasks/vn-tasks').then((m) => m.VnTasks),
  [RIDIRER]: () => import('../content/ridirer/vn-ridirer').then((m) => m.VnRidirer),
  [PLANNER]: () => import('../content/planner/vn-planner').then((m) => m.VnPlanner),
  [MY_OXELS]: () => import('../navigation/lists/vn-place-app').then((m) => m.VnPlaceApp),
  [INVITATIONS]: () => import('../people/invitations/vn-invitations').then((m) => m.VnInvitations),
  [COURSES]: shop,
  [PRODUCTS]: shop,
  [RECORDS]: () => import('../training/registry/vn-kmx').then((m) => m.VnKmx),
  [DOCUMENTS]: () => import('../training/documents/vn-kmx-course').then((m) => m.VnKmxCourse),
  [SHOP]: () => import('../training/shop/vn-kmx-shop-app').then((m) => m.VnKmxShopApp),
  [KELTO_GLOBAL]: () => import('../training/global/vn-kelto-global').then((m) => m.VnKeltoGlobal),
  [REPORT_COSTING]: () =>
    import('../customer-apps/reports/costs/vn-report-costing').then((m) => m.VnReportCosting),
  [RILVANO]: () => import('../customer-apps/reports/rilvano/vn-rilvano').then((m) => m.VnRilvano),
  [DIZURIZEV]: () => import('../customer-apps/reports/recordings/vn-dizurizev').then((m) => m.VnDizurizev),
  ...sharedPage(MACHINES, machine),
  ...sharedPage(MORVIK_APPS, morvik),
  ...sharedPage(FRAMED_APPS, framedApp),
  // The component is imported statically at the top, and the promise only gives it the same form
  // as the other pages. A dynamic import here would gain nothing while that static import exists.
  [OXEL_DASHBOARD]: () => Promise.resolve(VnOxelSummary),
  [ALL_PEOPLE]: people,
  [BOX_DASHBOARD]: () => Promise.resolve(VnPlaceSummary),
};

/** In production `ngDevMode` is false, and the build removes the showcase. */
const showcase: Partial<Record<number, Page>> = ngDevMode
  ? sharedPage(SHOWCASE, () => import('../showcase/vn-showcase').then((m) => m.VnShowcase))
  : {};

/**
 * The cast silences the compiler, so the caller has to pass an id that has a page. For any other
 * id, such as MESSAGES, the lookup gives undefined and the call throws at once instead of
 * returning a rejected promise.
 */
export const loadPage = (appId: number): Promise<Type<unknown>> =>
  (showcase[appId] ?? pages[appId as AppWithPage])();
