import type { ShownGroup } from '../shown';

export const notices: ShownGroup = { heading: 'Notices', views: [] };
