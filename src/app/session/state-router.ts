import { Injectable, Injector, inject } from '@angular/core';
import { ActivatedRouteSnapshot, NavigationEnd, Params, Router, UrlTree } from '@angular/router';
import { Observable, filter, map } from 'rxjs';

import { StateName, StateParams, addressOf, states } from './states';
import { takeTargetState } from './target-state';

/** Only the address changes: nobody leaves anything, and open dialogs stay. */
export const SAME_PAGE = 'same page';

interface Way {
  queryParams?: Params;
  /** The browser's way back leads past the screen that is left. */
  replaceUrl?: boolean;
  info?: typeof SAME_PAGE;
}

/** Goes from screen to screen by name; nobody else puts addresses of the client together. */
@Injectable({ providedIn: 'root' })
export class StateRouter {
  private readonly router = inject(Router);
  private readonly injector = inject(Injector);

  /** Tells of every address that is reached, also when only its values change. */
  readonly reached: Observable<ActivatedRouteSnapshot> = this.router.events.pipe(
    filter((event) => event instanceof NavigationEnd),
    map(() => this.route),
  );

  /** The state on the screen; none before the first one is reached. */
  get current(): StateName | undefined {
    return this.route.data['state'];
  }

  /** The address of that screen, whatever else it says. */
  get place(): string {
    return this.router.url.split('?')[0];
  }

  get route(): ActivatedRouteSnapshot {
    let route = this.router.routerState.snapshot.root;
    while (route.firstChild) {
      route = route.firstChild;
    }
    return route;
  }

  address<Name extends StateName>(name: Name, params: StateParams<Name>, queryParams?: Params): UrlTree {
    return this.router.createUrlTree(addressOf(name, params), { queryParams });
  }

  go<Name extends StateName>(name: Name, params: StateParams<Name>, way: Way = {}): Promise<boolean> {
    return this.goTo(addressOf(name, params), way);
  }

  /** To an address that was put together as links have it. */
  goTo(address: (string | number)[], way: Way = {}): Promise<boolean> {
    return this.router.navigate(address, way);
  }

  /** Of the same screen something else is wanted. A value of `null` goes from the address, what is not named stays. */
  async changeQuery(queryParams: Params, way: Pick<Way, 'replaceUrl'> = {}): Promise<void> {
    // Whoever is on the way elsewhere is not called back.
    if (!this.router.currentNavigation() || this.isSamePage()) {
      await this.router.navigate([], {
        ...way,
        queryParams,
        queryParamsHandling: 'merge',
        info: SAME_PAGE,
      });
    }
  }

  /** Whether the address is changing, or has just changed, without anybody leaving a page. */
  isSamePage(): boolean {
    return this.router.currentNavigation()?.extras.info === SAME_PAGE;
  }

  /**
   * To where the user was going when something else came first, else to the client's home. What leads to another
   * application is opened from there, which is where its user then comes back to. `first` is an address that comes
   * before all that.
   */
  async resume(first?: string | null): Promise<void> {
    const { state, toParams } = takeTargetState() ?? { state: { name: 'vontrelApp' }, toParams: {} };
    if (first) {
      await this.router.navigateByUrl(first);
    } else if (state.name in states) {
      await this.go(state.name as StateName, toParams as StateParams<StateName>);
    } else {
      await this.go('vontrelApp', {});
      await this.openOutside(state.name, toParams);
    }
  }

  /** Opens another application of the service; our own screen stays. */
  async openOutside(name: string, params?: Record<string, string | number>): Promise<void> {
    const { OutsideStates } = await import('./outside-states');
    this.injector.get(OutsideStates).open(name, params);
  }
}
