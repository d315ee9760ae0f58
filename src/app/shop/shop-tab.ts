import type { AppTab } from '../core/app-record';
import type { TextKey } from '../startup/translations';
import type { ViewTab } from '../ui/vn-tab-views';

export interface ShopTab extends AppTab, Pick<ViewTab, 'load'> {
  readonly title: TextKey;
  /** Only they may offer something, and only they see it. */
  readonly isForEditors?: true;
}
