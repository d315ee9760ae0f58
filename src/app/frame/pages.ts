import type { Type } from '@angular/core';

import type { PageKey } from '../core/app-record';
import { VnOxelSummary } from '../dashboard/vn-oxel-summary';
import { VnPlaceSummary } from '../dashboard/vn-place-summary';

type Page = () => Promise<Type<unknown>>;

const notBuilt: Page = () => import('./vn-not-built').then((m) => m.VnNotBuilt);

/**
 * The page of each app, its code loaded on first use. Nearly every visit begins on a dashboard: these two come
 * with the frame, and are drawn together with it.
 */
export const pages: Record<PageKey, Page> = {
  belcaro: notBuilt,
  'box-dashboard': () => Promise.resolve(VnPlaceSummary),
  'certificate-bi': notBuilt,
  connector: notBuilt,
  contexts: () => import('../navigation/lists/vn-contexts').then((m) => m.VnContexts),
  courses: notBuilt,
  estimate: notBuilt,
  fenwo: notBuilt,
  gallery: () => import('../content/gallery/vn-media').then((m) => m.VnMedia),
  'gorv-lenta': notBuilt,
  'gorv-lenta2': notBuilt,
  'gorv-lenta3': notBuilt,
  groups: () => import('../people/groups/vn-groups-app').then((m) => m.VnGroupsApp),
  invitations: () => import('../people/invitations/vn-invitations').then((m) => m.VnInvitations),
  'kelto-global': notBuilt,
  kmx: notBuilt,
  messages: notBuilt,
  morvik: notBuilt,
  notes: () => import('../content/notes/vn-postick').then((m) => m.VnPostick),
  operator: notBuilt,
  'oxel-dashboard': () => Promise.resolve(VnOxelSummary),
  people: () => import('../people/vn-people-app').then((m) => m.VnPeopleApp),
  places: () => import('../navigation/lists/vn-place-app').then((m) => m.VnPlaceApp),
  planner: () => import('../content/planner/vn-planner').then((m) => m.VnPlanner),
  products: notBuilt,
  qd: notBuilt,
  quandel: notBuilt,
  'report-costing': notBuilt,
  ridirer: () => import('../content/ridirer/vn-ridirer').then((m) => m.VnRidirer),
  rilvano: notBuilt,
  'ruvano-operator': notBuilt,
  'shop-bi': notBuilt,
  tasks: () => import('../content/tasks/vn-tasks').then((m) => m.VnTasks),
  tavessa: notBuilt,
  upsell: notBuilt,
  voxley: notBuilt,
};

/** Some apps have none. */
export const loadPage = (key: PageKey | undefined): Promise<Type<unknown>> => (key ? pages[key] : notBuilt)();
