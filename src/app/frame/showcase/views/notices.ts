import type { HttpStatus } from '../../../ui/forms/vn-http-status';
import { ShownGroup, view } from '../shown';

const status = (httpStatus: HttpStatus) =>
  view(
    'vn-http-status',
    () => import('../../../ui/forms/vn-http-status').then((m) => m.VnHttpStatus),
    () => ({ httpStatus }),
  );

export const notices: ShownGroup = {
  heading: 'Notices',
  views: [
    view('toastService', () => import('../samples/vn-toast-sample').then((m) => m.VnToastSample)),
    status({ progress: true, message: 'Saving' }),
    status({ error: true, message: 'There is no room left.' }),
    status({ success: true }),
  ],
};
