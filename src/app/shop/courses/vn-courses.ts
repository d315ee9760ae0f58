/*
 * Describes the tabs of the course pages and shows the one that `OpenPage` selects. A tab that the
 * user wants goes from `vn-tab-views` to `openPage.show`, and comes back as `openTab`. Each
 * `VnCourses` provides its own `OfferingGroups`, which the components inside it share.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';

import type { AppTab } from '../../core/app-record';
import { COURSES, appWith } from '../../core/apps';
import { OpenPage } from '../../core/open-page';
import { TextKey, Translations } from '../../startup/translations';
import { capital } from '../../ui/text/capital-pipe';
import { VnTabViews, ViewTab } from '../../ui/vn-tab-views';
import { OfferingGroups } from '../offers/offering-groups';

/**
 * Each `load` imports its component on demand, so this list doesn't pull in the code of the tabs.
 */
const tabs: readonly (AppTab & Pick<ViewTab, 'load'> & { title: TextKey })[] = [
  {
    id: '',
    title: 'NOUNS.PRODUCTS',
    load: () => import('./vn-course-list').then((m) => m.VnCourseList),
  },
  {
    id: 'subscription',
    title: 'PHRASE.LABEL_244',
    // The folder matters: `vn-subscriptions` beside this file exports a class of the same name
    // with an empty template.
    load: () => import('./registrations/vn-subscriptions').then((m) => m.VnSubscriptions),
  },
  {
    id: 'membership',
    title: 'MISC.PRODUCT_CAT_14',
    // Here too, a class of the same name with an empty template lies beside this file.
    load: () => import('./registrations/vn-membership-by-member').then((m) => m.VnMembershipByMember),
  },
  {
    id: 'order',
    title: 'NOUNS.ORDERS',
    load: () => import('./vn-provider-orders').then((m) => m.VnProviderOrders),
  },
  {
    id: 'setting',
    title: 'PHRASE.LABEL_245',
    load: () => import('./vn-course-rights').then((m) => m.VnCourseRights),
  },
];

/** What is taught in a box: what can be booked there, by whom it was, and who may offer it. */
@Component({
  selector: 'vn-courses',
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
export class VnCourses {
  private readonly translations = inject(Translations);

  protected readonly app = appWith(COURSES);
  protected readonly openPage = inject(OpenPage);
  /**
   * Must come after `openPage`, since fields are set in the order in which they are written.
   */
  protected readonly openTab = this.openPage.oneOf(tabs);
  /**
   * Adds the translated name to a copy of each tab. The text is put in lower case before `capital`
   * gets it, so "ORDERS" is passed as "orders".
   */
  protected readonly tabs = computed(() =>
    tabs.map((tab) => ({ ...tab, name: capital(this.translations.get(tab.title).toLowerCase()) })),
  );
}
