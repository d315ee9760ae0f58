/*
 * Lists eight short lists that share one card component and differ in their names, the last five
 * of which need an open box.
 */
import { ShownGroup, inBox, view } from '../shown';

const card = () => import('../../unused/lists/vn-list-card').then((m) => m.VnListCard);

export const lists: ShownGroup = {
  heading: 'Short lists',
  views: [
    view('vn-places-widget', card),
    view('vn-members-widget', card),
    view('vn-invitation-widget', card),
    ...inBox(
      view('vn-contexts-widget', card),
      view('vn-media-widget', card),
      view('vn-tasks-widget', card),
      view('vn-ridirer-widget', card),
      view('vn-events-widget', card),
    ),
  ],
};
