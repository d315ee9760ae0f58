/*
 * Describes the tabs as plain data; the component of a tab is imported when its load function is
 * called, so listing a tab here doesn't load its code.
 */
import type { ShopTab } from '../shop-tab';

/** Tabs of the products app: products, their items (sizes), orders and settings. */
export const productTabs: readonly ShopTab[] = [
  {
    id: '',
    title: 'PHRASE.LABEL_247',
    load: () => import('./vn-product-list').then((m) => m.VnProductList),
  },
  {
    id: 'items',
    title: 'PHRASE.LABEL_248',
    load: () => import('./items/vn-product-items').then((m) => m.VnProductItems),
  },
  {
    id: 'orders',
    title: 'PHRASE.LABEL_249',
    load: () => import('./vn-product-orders').then((m) => m.VnProductOrders),
  },
  {
    id: 'product-settings',
    title: 'PHRASE.LABEL_250',
    isForEditors: true,
    load: () => import('./vn-product-rights').then((m) => m.VnProductRights),
  },
];
