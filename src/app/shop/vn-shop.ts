/*
 * Shows the tabs of the open app and passes the user's choice of a tab on to OpenPage. The app's
 * id selects the list of tabs, and the permission in the open box decides whether those for
 * editors stay in it. Both the open tab and the displayed names derive from this filtered list, so
 * they follow when the box changes.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';

import { Appdatasynch } from '../core/appdatasynch';
import { PRODUCTS } from '../core/apps';
import { BoxSyncService } from '../core/box-sync-service';
import { hasCreatePermission } from '../core/open-box';
import { OpenPage } from '../core/open-page';
import { Translations } from '../startup/translations';
import { capital } from '../ui/text/capital-pipe';
import { VnTabViews } from '../ui/vn-tab-views';
import { courseTabs } from './courses/course-tabs';
import { OfferingGroups } from './offers/offering-groups';
import { productTabs } from './products/product-tabs';

/** Page of the courses app and of the products app, with their tabs. */
@Component({
  selector: 'vn-shop',
  imports: [VnTabViews],
  providers: [OfferingGroups],
  template: `
    <vn-tab-views
      [label]="app.name"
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
export class VnShop {
  /**
   * The signal itself, not its value, so that the computed tabs are updated with the box.
   */
  private readonly box = inject(BoxSyncService).value;
  private readonly translations = inject(Translations);

  /**
   * Read once, so an app must be open before this component is created.
   */
  protected readonly app = inject(Appdatasynch).value()!.app;
  protected readonly openPage = inject(OpenPage);
  private readonly offeredTabs = computed(() => {
    const mayEdit = hasCreatePermission(this.box() ?? {});
    const tabs = this.app.id === PRODUCTS ? productTabs : courseTabs;
    return tabs.filter(({ isForEditors }) => mayEdit || !isForEditors);
  });
  /**
   * Fields are initialized in order, so offeredTabs has to be declared above.
   */
  protected readonly openTab = this.openPage.oneOf(this.offeredTabs);
  /**
   * Lowercased first, so that a title such as 'ORDERS' reaches capital as 'orders'.
   */
  protected readonly tabs = computed(() =>
    this.offeredTabs().map((tab) => ({
      ...tab,
      name: capital(this.translations.get(tab.title).toLowerCase()),
    })),
  );
}
