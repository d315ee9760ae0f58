import type { ShownGroup } from '../shown';

export const content: ShownGroup = { heading: 'What people share', views: [] };
