/*
 * Shows the tabs of the products app. A fixed table of tabs is reduced to those the user may see
 * in the open box, given translated names, and handed to `VnTabViews`. The choice of tab lives in
 * `OpenPage`: it supplies the one shown and is told which one is wanted, so the component keeps no
 * selection of its own.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';

import type { AppTab } from '../../core/app-record';
import { PRODUCTS, appWith } from '../../core/apps';
import { BoxSyncService } from '../../core/box-sync-service';
import { hasCreatePermission } from '../../core/open-box';
import { OpenPage } from '../../core/open-page';
import { TextKey, Translations } from '../../startup/translations';
import { capital } from '../../ui/text/capital-pipe';
import { VnTabViews, ViewTab } from '../../ui/vn-tab-views';
import { OfferingGroups } from '../offers/offering-groups';

/**
 * Each `load` uses a dynamic import, so a tab's component is only fetched when its function is
 * called.
 */
const tabs: readonly (AppTab & Pick<ViewTab, 'load'> & { title: TextKey; isForEditors?: true })[] = [
  {
    id: '',
    title: 'PHRASE.LABEL_247',
    load: () => import('./vn-product-list').then((m) => m.VnProductList),
  },
  {
    id: 'items',
    title: 'PHRASE.LABEL_248',
    load: () => import('./items/vn-product-items').then((m) => m.VnProductItems),
  },
  {
    id: 'orders',
    title: 'PHRASE.LABEL_249',
    load: () => import('./vn-product-orders').then((m) => m.VnProductOrders),
  },
  {
    id: 'product-settings',
    title: 'PHRASE.LABEL_250',
    isForEditors: true,
    load: () => import('./vn-product-rights').then((m) => m.VnProductRights),
  },
];

/** What a farm or another producer sells in a box: its products, the sizes of each, and who may offer them. */
@Component({
  selector: 'vn-products',
  imports: [VnTabViews],
  providers: [OfferingGroups],
  template: `
    <vn-tab-views
      [label]="app.name"
      [icon]="app.icon"
      [tabs]="tabs()"
      [shown]="openTab().id"
      (wanted)="openPage.show($event)"
    />
  `,
  styles: `
    :host {
      display: flex;
      flex: 1;
      flex-direction: column;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnProducts {
  private readonly box = inject(BoxSyncService).value;
  private readonly translations = inject(Translations);

  protected readonly app = appWith(PRODUCTS);
  protected readonly openPage = inject(OpenPage);
  protected readonly tabs = computed(() => {
    const mayEdit = hasCreatePermission(this.box() ?? {});
    // Without the right to create, three of the four tabs remain. The text is lowercased before
    // `capital`, so that capitals inside a translation don't survive.
    return tabs
      .filter(({ isForEditors }) => mayEdit || !isForEditors)
      .map((tab) => ({ ...tab, name: capital(this.translations.get(tab.title).toLowerCase()) }));
  });
  /**
   * Chooses from the filtered tabs, so a hidden settings tab is no candidate. Field initializers
   * run from top to bottom, so this must stay below `openPage` and `tabs`.
   */
  protected readonly openTab = this.openPage.oneOf(this.tabs);
}
