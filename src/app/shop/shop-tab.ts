import type { AppTab } from '../core/app-record';
import type { TextKey } from '../startup/translations';
import type { ViewTab } from '../ui/vn-tab-views';

export interface ShopTab extends AppTab, Pick<ViewTab, 'load'> {
  readonly title: TextKey;
  /** Whether the tab is hidden from users who may not create courses and products. */
  readonly isForEditors?: true;
}
