/*
 * Lists one entry, wrapped by wide, whose sample component covers three element names.
 */
import { ShownGroup, view, wide } from '../shown';

export const shop: ShownGroup = {
  heading: 'Orders',
  views: wide(
    view('vn-order-status, vn-order-status-basic and vn-order-items in a table', () =>
      import('../samples/vn-order-sample').then((m) => m.VnOrderSample),
    ),
  ),
};
