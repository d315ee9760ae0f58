import type { ShownGroup } from '../shown';

export const shop: ShownGroup = { heading: 'Orders', views: [] };
