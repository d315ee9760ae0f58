import type { ShownGroup } from '../shown';

export const pictures: ShownGroup = { heading: 'Pictures', views: [] };
