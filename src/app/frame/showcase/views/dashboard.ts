import type { ShownGroup } from '../shown';

export const dashboard: ShownGroup = { heading: 'First pages', views: [] };
