import { ShownGroup, view, wide } from '../shown';

export const shop: ShownGroup = {
  heading: 'Orders',
  views: wide(
    view('vn-order-sample', () => import('../samples/vn-order-sample').then((m) => m.VnOrderSample)),
  ),
};
