/*
 * Chooses between three views: a notice if the server is not configured, a notice if the open box
 * lacks this app, and otherwise the tabs. The selected tab is not stored here but derived from the
 * app that is currently open. A click on a tab therefore only navigates, and the selection follows
 * once the open app has changed. This works only while the `id` of each entry in `TABS` equals the
 * `uri` of its app.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';

import { appAddress } from '../../core/app-address';
import { MORVIK_JOBS, appWith } from '../../core/apps';
import { Appdatasynch } from '../../core/appdatasynch';
import { BoxSyncService } from '../../core/box-sync-service';
import { StateRouter } from '../../session/state-router';
import { ENVIRONMENT_GLOBALS } from '../../startup/environment-globals';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { VnEmpty } from '../../ui/lists/vn-empty';
import { VnTabViews } from '../../ui/vn-tab-views';

/** Each tab is an app of its own, and its `id` is the name of that app in URLs. */
const TABS = [
  {
    id: 'morvik-jobs',
    title: 'MORVIK.PHRASE.LABEL_1',
    // The dynamic import defers loading the code of a tab until `load` is called. The path has to
    // be a literal, so that the bundler can find the module.
    load: () => import('./jobs/vn-morvik-jobs').then((m) => m.VnMorvikJobs),
  },
  {
    id: 'morvik-users-hours',
    title: 'MORVIK.PHRASE.LABEL_2_1',
    load: () => import('./pairs/vn-morvik-users-hours').then((m) => m.VnMorvikUsersHours),
  },
  {
    id: 'morvik-users',
    title: 'MORVIK.PHRASE.LABEL_2',
    load: () => import('./users/vn-morvik-users').then((m) => m.VnMorvikUsers),
  },
  {
    id: 'morvik-machines',
    title: 'MORVIK.PHRASE.LABEL_21',
    load: () => import('./machines/vn-morvik-machines').then((m) => m.VnMorvikMachines),
  },
  {
    id: 'morvik-orders',
    title: 'MORVIK.PHRASE.LABEL_22',
    load: () => import('./orders/vn-morvik-orders').then((m) => m.VnMorvikOrders),
  },
  {
    id: 'morvik-leak-test',
    title: 'MORVIK.PHRASE.LABEL_75',
    load: () => import('./quality/vn-morvik-leak-test').then((m) => m.VnMorvikLeakTest),
  },
] as const;

/** Page about a day of production, with tabs for jobs, working hours, machines, orders and leak tests. */
@Component({
  selector: 'vn-morvik',
  imports: [TranslatePipe, VnEmpty, VnTabViews],
  template: `
    @if (!isSetUp) {
      <vn-empty [icon]="app.icon" [heading]="app.name" [text]="'MISC.NOT_SET_UP' | translate" />
    } @else if (box()?.morvikApp) {
      <vn-tab-views
        [label]="app.name"
        [tabs]="tabs()"
        [shown]="selectedApp()"
        (wanted)="serviceTabClick($event.id)"
      />
    } @else {
      <vn-empty [icon]="app.icon" [heading]="'MORVIK.OFF' | translate" />
    }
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
export class VnMorvik {
  /**
   * Takes the signal itself, not its current value, so that `selectedApp` follows when another app
   * is opened.
   */
  private readonly openApp = inject(Appdatasynch).value;
  private readonly stateRouter = inject(StateRouter);
  private readonly translations = inject(Translations);

  /**
   * A fixed value, read once at creation. The template tests it first, so the box does not matter
   * without a configured server.
   */
  protected readonly isSetUp = inject(ENVIRONMENT_GLOBALS).MORVIK.url !== '';
  protected readonly box = inject(BoxSyncService).value;
  protected readonly app = appWith(MORVIK_JOBS);
  /**
   * Adds the translated `name` to a copy of each entry; `id` and `load` are passed on unchanged.
   */
  protected readonly tabs = computed(() =>
    TABS.map((tab) => ({ ...tab, name: this.translations.get(tab.title) })),
  );
  /**
   * Needs an open app. As a computed signal it is evaluated lazily, when the branch with the tabs
   * reads it.
   */
  protected readonly selectedApp = computed(() => this.openApp()!.app.uri);

  protected serviceTabClick(uri: string): void {
    // The box can't be missing here, because the tabs are rendered only if `box()?.morvikApp` is
    // truthy.
    void this.stateRouter.goTo(appAddress(this.box()!.objid, uri));
  }
}
