/*
 * Shows the tabs of the Records app and loads the code of each one through its own import. The ids
 * and imports are fixed here, while the titles come from OpenRegistry, so the tabs appear only
 * once it has an answer. OpenPage tells which tab is open and is told when another is wanted.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';

import { RECORDS, appWith } from '../../core/apps';
import { OpenPage } from '../../core/open-page';
import { VnLoading } from '../../ui/vn-loading';
import { VnTabViews } from '../../ui/vn-tab-views';
import { RegistryGroups } from './groups/registry-groups';
import { SheetImport } from './import/sheet-import';
import { OpenRegistry } from './open-registry';

/**
 * `named` is the key under which the service sends the title, and `as const` keeps it a literal
 * type, so that it can index those texts.
 */
const tabs = [
  {
    id: '',
    named: 'tab1',
    load: () => import('./list/vn-kmx-employees').then((m) => m.VnKmxEmployees),
  },
  {
    id: 'settings',
    named: 'tab2',
    load: () => import('./groups/vn-kmx-settings').then((m) => m.VnKmxSettings),
  },
  {
    id: 'import',
    named: 'tab3',
    load: () => import('./import/vn-kmx-employee-import').then((m) => m.VnKmxEmployeeImport),
  },
] as const;

/** The Records app: the people or things whose documents a box keeps. The service defines the names of its tabs. */
@Component({
  selector: 'vn-kmx',
  imports: [VnLoading, VnTabViews],
  template: `
    @if (tabs(); as tabs) {
      <vn-tab-views
        [label]="app.name"
        [tabs]="tabs"
        [shown]="openTab().id"
        (wanted)="openPage.show($event)"
      />
    } @else {
      <vn-loading [of]="registry.loadingTabs" />
    }
  `,
  styles: `
    :host {
      display: flex;
      flex: 1;
      flex-direction: column;
    }
  `,
  providers: [OpenRegistry, RegistryGroups, SheetImport],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnKmx {
  protected readonly app = appWith(RECORDS);
  protected readonly openPage = inject(OpenPage);
  /**
   * Initializers run in order, so `openPage` must stay above this line.
   */
  protected readonly openTab = this.openPage.oneOf(tabs);
  protected readonly registry = inject(OpenRegistry);
  /**
   * Undefined until the titles arrive, which makes the template show the loading state. Then the
   * tab 'settings', for example, gets the title of `tab2`.
   */
  protected readonly tabs = computed(() => {
    const texts = this.registry.tabs();
    return texts && tabs.map((tab) => ({ ...tab, name: texts[tab.named].title }));
  });
}
