import { Injectable, Signal, computed, inject, signal } from '@angular/core';
import type { ActivatedRouteSnapshot, Params } from '@angular/router';

import { StateRouter } from '../session/state-router';
import { appAddress } from './app-address';
import type { AppTab } from './app-record';
import { Appdatasynch } from './appdatasynch';
import { BoxSyncService } from './box-sync-service';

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
  private readonly named = signal<Params>({}, { equal: sameValues });
  private readonly wanted = signal<Params>({}, { equal: sameValues });

  /** What stands in the path. */
  readonly params = this.named.asReadonly();
  /** What stands behind it. */
  readonly query = this.wanted.asReadonly();

  /** Of an app that has several. */
  readonly tab: Signal<AppTab | undefined> = computed(() => {
    const tabs = this.openApp()?.app.tabs;
    return tabs?.find(({ id }) => id === this.params()['subappname']) ?? tabs?.[0];
  });

  /** The address has changed, or there is none any more. */
  tell(route?: ActivatedRouteSnapshot): void {
    this.named.set({ ...route?.data, ...route?.params });
    this.wanted.set({ ...route?.queryParams });
  }

  async show(tab: AppTab): Promise<void> {
    await this.stateRouter.goTo(appAddress(this.openBox()!.objid, this.openApp()!.app.uri, tab.id));
  }

  /** Puts into the address what is wanted now. A value of `null` goes from there. */
  async want(query: Params): Promise<void> {
    await this.stateRouter.changeQuery(query);
  }
}
