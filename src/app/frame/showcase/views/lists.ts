import type { ShownGroup } from '../shown';

export const lists: ShownGroup = { heading: 'Short lists', views: [] };
