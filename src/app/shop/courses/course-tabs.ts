/*
 * Pairs the id and title key of each tab with a function that imports its component. Importing
 * this list loads none of the views, because `import()` runs only when `load` is called. A static
 * import of a view here would undo that.
 */
import type { ShopTab } from '../shop-tab';

/** Tabs of the courses app: courses, registrations, memberships, orders and settings. */
export const courseTabs: readonly ShopTab[] = [
  {
    id: '',
    title: 'NOUNS.PRODUCTS',
    load: () => import('./vn-course-list').then((m) => m.VnCourseList),
  },
  {
    id: 'subscription',
    title: 'PHRASE.LABEL_244',
    load: () => import('./registrations/vn-subscriptions').then((m) => m.VnSubscriptions),
  },
  {
    id: 'membership',
    title: 'MISC.PRODUCT_CAT_14',
    load: () => import('./registrations/vn-membership-by-member').then((m) => m.VnMembershipByMember),
  },
  {
    id: 'order',
    title: 'NOUNS.ORDERS',
    load: () => import('./vn-provider-orders').then((m) => m.VnProviderOrders),
  },
  {
    id: 'setting',
    title: 'PHRASE.LABEL_245',
    load: () => import('./vn-course-rights').then((m) => m.VnCourseRights),
  },
];
