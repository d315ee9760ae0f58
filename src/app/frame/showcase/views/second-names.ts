import { ShownGroup, view } from '../shown';

export const secondNames: ShownGroup = {
  heading: 'Known views by their other names',
  views: [
    view(
      'vn-empty',
      () => import('../../../ui/lists/vn-empty').then((m) => m.VnEmpty),
      () => ({ icon: '', heading: 'Nothing' }),
    ),
  ],
};
