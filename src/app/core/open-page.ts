import { Injectable, Signal, computed, inject, signal } from '@angular/core';
import type { ActivatedRouteSnapshot, Params } from '@angular/router';

import { StateRouter } from '../session/state-router';
import { appAddress } from './app-address';
import type { AppTab } from './app-record';
import { Appdatasynch } from './appdatasynch';
import { BoxSyncService } from './box-sync-service';
import { setUntilDestroyed } from './set-until-destroyed';

const paramsOf = (route?: ActivatedRouteSnapshot): Params => ({ ...route?.data, ...route?.params });
/** Reads a missing query parameter like an empty one. */
const textOf = (value: unknown): string => String(value ?? '');
const sameValues = (one: Params, other: Params) => JSON.stringify(one) === JSON.stringify(other);

/**
 * What the URL says about the open page in addition to box and app: the selected tab, and query parameters such as
 * filters. Both can change while the page stays open, also by the browser's Back button.
 */
@Injectable({ providedIn: 'root' })
export class OpenPage {
  private readonly openApp = inject(Appdatasynch).value;
  private readonly openBox = inject(BoxSyncService).value;
  private readonly stateRouter = inject(StateRouter);
  private readonly inPath = signal<Params>({}, { equal: sameValues });
  private readonly behindPath = signal<Params>({}, { equal: sameValues });
  private readonly visits = signal(0);
  /** Query parameters of each tab at the time when the user left it, by the id of the tab. */
  private readonly left = new Map<string, Params>();

  readonly params = this.inPath.asReadonly();
  readonly query = this.behindPath.asReadonly();
  /**
   * Changes each time the user arrives by a link or the browser's Back button, but not when a choice on the page
   * changes the URL.
   */
  readonly visit = this.visits.asReadonly();

  private readonly shownTab = signal<Signal<AppTab> | undefined>(undefined);
  /** The selected tab. `undefined` if the page has no tabs. */
  readonly tab = computed(() => this.shownTab()?.());

  /** Call when another page has opened, or without `route` when none is open. */
  open(route?: ActivatedRouteSnapshot): void {
    this.left.clear();
    this.follow(route);
  }

  /** Call when the URL has changed but the page is still the same. */
  follow(route?: ActivatedRouteSnapshot): void {
    this.inPath.set(paramsOf(route));
    this.behindPath.set({ ...route?.queryParams });
    if (!this.stateRouter.isSamePage()) {
      this.visits.update((visits) => visits + 1);
    }
  }

  /**
   * Returns the selected tab: the one in the URL, or else the first. A page with tabs calls this before it loads any
   * data. `tabs` may be a signal, since some tabs are not offered to every user. `named` returns the id of the tab that
   * the URL names; pass it if that isn't the last segment of the path.
   */
  oneOf<Tab extends AppTab>(
    tabs: readonly Tab[] | Signal<readonly Tab[]>,
    named: () => string | undefined = () => this.params()['subappname'],
  ): Signal<Tab> {
    const shown = computed(() => {
      const offered = typeof tabs === 'function' ? tabs() : tabs;
      return offered.find(({ id }) => id === named()) ?? offered[0];
    });
    setUntilDestroyed(this.shownTab, shown);
    return shown;
  }

  /**
   * Opens a tab with the query parameters that it had when the user left it. `common` holds those that all tabs share.
   */
  async show(tab: AppTab, common: Params = {}): Promise<void> {
    this.left.set(this.tab()!.id, this.query());
    const address = appAddress(this.openBox()!.objid, this.openApp()!.app.uri, tab.id);
    await this.stateRouter.goTo(address, { queryParams: { ...this.left.get(tab.id), ...common } });
  }

  /** Drops the remembered query parameters of all tabs, for example because they no longer apply. */
  forgetTabs(): void {
    this.left.clear();
  }

  says(query: Params): boolean {
    const current = this.query();
    return Object.entries(query).every(([name, value]) => textOf(value) === textOf(current[name]));
  }

  /** Changes query parameters in the URL. `null` removes one. */
  async want(query: Params, way: { replaceUrl?: boolean } = {}): Promise<void> {
    // After a navigation, the previous page may still exist for a moment. It must not change the URL of the next one.
    const isHere = sameValues(paramsOf(this.stateRouter.route), this.params());
    if (isHere && !this.says(query)) {
      await this.stateRouter.changeQuery(query, way);
    }
  }
}
