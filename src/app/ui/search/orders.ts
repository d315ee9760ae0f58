/*
 * Pairs the sort orders of a list with the translation key and the icon that present them.
 * `savedOrder` is not part of `orders`, so a view that offers it has to add it.
 */
import {
  mdiHeartOutline,
  mdiSortAlphabeticalAscending,
  mdiSortAlphabeticalDescending,
  mdiSortClockAscendingOutline,
  mdiSortClockDescendingOutline,
} from '@mdi/js';

import type { Order } from '../../core/paged-list';
import type { TextKey } from '../../startup/translations';

/**
 * `label` is a key that still has to be translated, and `icon` is the path data of an SVG.
 */
interface OrderSign {
  order: Order;
  label: TextKey;
  icon: string;
}

export const savedOrder: OrderSign = {
  order: 'savedorder',
  label: 'PHRASE.LABEL_1096',
  icon: mdiHeartOutline,
};

/** Orders that every sortable list supports. */
export const orders: readonly OrderSign[] = [
  { order: 'asc', label: 'INSIDE_PAGE.APP_FILTERS.TITLE_ASCENDING', icon: mdiSortAlphabeticalAscending },
  { order: 'desc', label: 'INSIDE_PAGE.APP_FILTERS.TITLE_DESCENDING', icon: mdiSortAlphabeticalDescending },
  { order: 'datefirst', label: 'INSIDE_PAGE.APP_FILTERS.CREATED_FIRST', icon: mdiSortClockAscendingOutline },
  { order: 'datelast', label: 'INSIDE_PAGE.APP_FILTERS.CREATED_LAST', icon: mdiSortClockDescendingOutline },
];
