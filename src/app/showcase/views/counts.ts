/*
 * Lists ten counts that share one component and differ only in their names. For each, the event
 * viewInfo is displayed beside the view, and the last six also need an open box.
 */
import { ShownGroup, inBox, reporting, view } from '../shown';

const load = () => import('../../unused/counts/vn-count-card').then((m) => m.VnCountCard);

export const counts: ShownGroup = {
  heading: 'Counts',
  views: reporting(
    'viewInfo',
    view('vn-context-count', load),
    view('vn-invitation-count', load),
    view('vn-organization-count', load),
    view('vn-storage-count', load),
    ...inBox(
      view('vn-place-context-count', load),
      view('vn-contexts-sub-count', load),
      view('vn-people-count', load),
      view('vn-place-group-count', load),
      view('vn-place-owner-detail', load),
      view('vn-place-storage-count', load),
    ),
  ),
};
