import { DestroyRef, Injectable, Signal, computed, inject, signal } from '@angular/core';
import type { ActivatedRouteSnapshot, Params } from '@angular/router';

import { StateRouter } from '../session/state-router';
import { appAddress } from './app-address';
import type { AppTab } from './app-record';
import { Appdatasynch } from './appdatasynch';
import { BoxSyncService } from './box-sync-service';

const paramsOf = (route?: ActivatedRouteSnapshot): Params => ({ ...route?.data, ...route?.params });
/** A name without a value says nothing. */
const textOf = (value: unknown): string => String(value ?? '');
const sameValues = (one: Params, other: Params) => JSON.stringify(one) === JSON.stringify(other);

/**
 * What the address tells of the open page, beyond its box and its app: which tab is shown, and what is wanted there. Both
 * change while the page lives, also when somebody goes back.
 */
@Injectable({ providedIn: 'root' })
export class OpenPage {
  private readonly openApp = inject(Appdatasynch).value;
  private readonly openBox = inject(BoxSyncService).value;
  private readonly stateRouter = inject(StateRouter);
  private readonly inPath = signal<Params>({}, { equal: sameValues });
  private readonly behindPath = signal<Params>({}, { equal: sameValues });
  private readonly visits = signal(0);
  /** What was wanted on each tab when it was left. */
  private readonly left = new Map<string, Params>();

  readonly params = this.inPath.asReadonly();
  readonly query = this.behindPath.asReadonly();
  /** Another one each time that somebody comes by a link, or by the browser's way back, not by a choice on the page. */
  readonly visit = this.visits.asReadonly();

  private readonly shownTab = signal<Signal<AppTab> | undefined>(undefined);
  /** The one that is shown, where the page has several. */
  readonly tab = computed(() => this.shownTab()?.());

  /** Another page is there, or none. */
  open(route?: ActivatedRouteSnapshot): void {
    this.left.clear();
    this.follow(route);
  }

  /** The same page has another address. */
  follow(route?: ActivatedRouteSnapshot): void {
    this.inPath.set(paramsOf(route));
    this.behindPath.set({ ...route?.queryParams });
    if (!this.stateRouter.isSamePage()) {
      this.visits.update((visits) => visits + 1);
    }
  }

  /**
   * For a page that has tabs, before it asks for anything: the one that the address names, or the first. Not everybody may
   * be offered all of them. `named` finds its id where the address has further ways to name it.
   */
  oneOf<Tab extends AppTab>(
    tabs: readonly Tab[] | Signal<readonly Tab[]>,
    named: () => string | undefined = () => this.params()['subappname'],
  ): Signal<Tab> {
    const shown = computed(() => {
      const offered = typeof tabs === 'function' ? tabs() : tabs;
      return offered.find(({ id }) => id === named()) ?? offered[0];
    });
    this.shownTab.set(shown);
    inject(DestroyRef).onDestroy(() =>
      this.shownTab.update((latest) => (latest === shown ? undefined : latest)),
    );
    return shown;
  }

  /** As it was left. `common` is what the address says of all tabs together. */
  async show(tab: AppTab, common: Params = {}): Promise<void> {
    this.left.set(this.tab()!.id, this.query());
    const address = appAddress(this.openBox()!.objid, this.openApp()!.app.uri, tab.id);
    await this.stateRouter.goTo(address, { queryParams: { ...this.left.get(tab.id), ...common } });
  }

  /** What was wanted on the other tabs has no sense any more. */
  forgetTabs(): void {
    this.left.clear();
  }

  says(query: Params): boolean {
    const told = this.query();
    return Object.entries(query).every(([name, value]) => textOf(value) === textOf(told[name]));
  }

  /** Puts into the address what is wanted now. A value of `null` goes from there. */
  async want(query: Params, way: { replaceUrl?: boolean } = {}): Promise<void> {
    // A page that is being left may still be there, under the address of the next one.
    const isHere = sameValues(paramsOf(this.stateRouter.route), this.params());
    if (isHere && !this.says(query)) {
      await this.stateRouter.changeQuery(query, way);
    }
  }
}
