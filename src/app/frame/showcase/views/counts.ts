import type { ShownGroup } from '../shown';

export const counts: ShownGroup = { heading: 'Counts', views: [] };
