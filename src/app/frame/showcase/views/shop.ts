import { ShownGroup, view } from '../shown';

export const shop: ShownGroup = {
  heading: 'Orders',
  views: [view('vn-order-sample', () => import('../samples/vn-order-sample').then((m) => m.VnOrderSample))],
};
