/*
 * Lists showcase entries for notices: a toast sample, and one status component three times, with
 * inputs for a running, a failed and a finished request.
 */
import type { HttpStatus } from '../../unused/vn-http-status';
import { ShownGroup, view } from '../shown';

/**
 * The import and the inputs are passed as functions, so calling this loads nothing yet.
 */
const status = (when: string, httpStatus: HttpStatus) =>
  view(
    `vn-http-status ${when}`,
    () => import('../../unused/vn-http-status').then((m) => m.VnHttpStatus),
    () => ({ httpStatus }),
  );

export const notices: ShownGroup = {
  heading: 'Notices',
  views: [
    view('toastService, for notices at the top', () =>
      import('../samples/vn-toast-sample').then((m) => m.VnToastSample),
    ),
    status('while a request runs', { progress: true, message: 'Saving' }),
    status('when it has failed', { error: true, message: 'There is no room left.' }),
    status('when it is done', { success: true }),
  ],
};
