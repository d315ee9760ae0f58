import { Injectable, Injector, inject } from '@angular/core';
import { ActivatedRouteSnapshot, NavigationEnd, Params, Router, UrlTree } from '@angular/router';
import { Observable, filter, map } from 'rxjs';

import { PageOwner } from './page-owner';
import { STORED_TOKEN } from './session-token';
import { StateName, StateParams, addressOf, queryOf, states } from './states';
import { AFTER_PURCHASE, takeTargetState } from './target-state';

const LOGOUT = `/${states.vontrelLogout}`;

/** Marks a navigation that changes only the URL: the page is not left, and open dialogs stay. */
export const SAME_PAGE = 'same page';

interface WebNavigationOptions {
  queryParams?: Params;
  /** Replaces the current screen in the browser's history, so that Back skips it. */
  replaceUrl?: boolean;
  info?: typeof SAME_PAGE;
}

/** Navigates to screens by the names in `states`, so that no other code has to build URLs. */
@Injectable({ providedIn: 'root' })
export class StateRouter {
  private readonly router = inject(Router);
  private readonly injector = inject(Injector);
  private readonly pageOwner = inject(PageOwner);

  /** Emits after every navigation, even if only parameters have changed. */
  readonly reached: Observable<ActivatedRouteSnapshot> = this.router.events.pipe(
    filter((event) => event instanceof NavigationEnd),
    map(() => this.route),
  );

  /** Name of the current screen. Undefined until the first navigation has finished. */
  get current(): StateName | undefined {
    return this.route.data['state'];
  }

  /** Path of the current screen, without query parameters. */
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

  go<Name extends StateName>(
    name: Name,
    params: StateParams<Name>,
    options: WebNavigationOptions = {},
  ): Promise<boolean> {
    return this.goTo(addressOf(name, params), options);
  }

  /** Like `go`, but for router commands, such as `['/', 'profile', 7]`. */
  async goTo(address: (string | number)[], options: WebNavigationOptions = {}): Promise<boolean> {
    const isElsewhere = String(this.router.createUrlTree(address)) !== LOGOUT;
    return !(isElsewhere && this.isSigningOut()) && this.router.navigate(address, options);
  }

  /**
   * Whether the user is signing out. That waits for running requests, and pages that these open must not cancel it: the
   * next user would find the session.
   */
  isSigningOut(): boolean {
    const destination = this.router.currentNavigation()?.extractedUrl.toString();
    return destination === LOGOUT && localStorage.getItem(STORED_TOKEN) !== null;
  }

  /** Changes query parameters of the current screen. `null` removes a parameter; parameters that are not named stay. */
  changeQuery(queryParams: Params, options: Pick<WebNavigationOptions, 'replaceUrl'> = {}): Promise<void> {
    return this.changeHere([], { ...options, queryParams });
  }

  /** Gives the open page another URL, for example once the form that the URL has opened is closed. */
  replacePath(address: (string | number)[]): Promise<void> {
    return this.changeHere(address, { replaceUrl: true });
  }

  private async changeHere(address: (string | number)[], options: WebNavigationOptions): Promise<void> {
    // Don't cancel a navigation to another page.
    if (!this.router.currentNavigation() || this.isSamePage()) {
      await this.router.navigate(address, { ...options, queryParamsHandling: 'merge', info: SAME_PAGE });
    }
  }

  /** Whether this is the first page since the browser has loaded the client. */
  isFirstPage(): boolean {
    return !this.router.lastSuccessfulNavigation()?.previousNavigation;
  }

  /** Whether the running or just finished navigation changes only the URL, without leaving the page. */
  isSamePage(): boolean {
    return this.router.currentNavigation()?.extras.info === SAME_PAGE;
  }

  /**
   * Continues to the `TargetState`, such as the page that was requested before signing in, or else to the user's home.
   * If the target is another application, the home page opens first, so that the user returns there.
   *
   * `first` is the URL of a purchase, which takes precedence. The target opens after it.
   */
  async resume(first?: string): Promise<void> {
    const target = takeTargetState();
    if (first) {
      if (target && target.state.name !== 'vontrelApp') {
        sessionStorage.setItem(AFTER_PURCHASE, JSON.stringify(target));
      }
      await this.router.navigateByUrl(first);
      return;
    }
    const { state, toParams } = target ?? { state: { name: 'vontrelApp' }, toParams: {} };
    const address =
      state.name in states ? addressOf(state.name as StateName, toParams as StateParams<StateName>) : [];
    if (address.length > 0 && address.every((part) => part !== undefined)) {
      await this.goTo(address, { queryParams: queryOf(state.name as StateName, toParams), replaceUrl: true });
    } else {
      // Also for a screen whose parameters another application has left out: no stored target may prevent a login.
      if (!this.pageOwner.isOver()) {
        await this.go('vontrelApp', {});
      }
      await this.openOutside(state.name, toParams);
    }
  }

  /**
   * Opens another application of the service. Only for the login page, which doesn't contain the code for that:
   * signed-in screens use `OutsideStates`, which opens it at once.
   */
  async openOutside(name: string, params?: Record<string, string | number>): Promise<void> {
    const { OutsideStates } = await import('./outside-states');
    this.injector.get(OutsideStates).open(name, params);
  }
}
