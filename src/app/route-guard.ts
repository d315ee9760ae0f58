import { Location } from '@angular/common';
import { Injector, inject, runInInjectionContext } from '@angular/core';
import {
  ActivatedRouteSnapshot,
  CanActivateFn,
  Params,
  Router,
  UrlTree,
  convertToParamMap,
} from '@angular/router';
import { take } from 'rxjs';

import { Auth } from './session/auth';
import { isBrowsersStep } from './session/browsers-step';
import { PageOwner, lastWriter } from './session/page-owner';
import { StateRouter } from './session/state-router';
import { StateName, needsSession } from './session/states';
import { keepTargetState } from './session/target-state';
import { TenantChoice } from './session/tenant-choice';
import { ENVIRONMENT_GLOBALS } from './startup/environment-globals';
import { DialogBoxService } from './ui/dialogs/dialog-box-service';
import { Leaving } from './ui/dialogs/leaving';

/** Runs before every navigation, even if only a parameter changes. */
export const routeGuard: CanActivateFn = async (route) => {
  const injector = inject(Injector);
  const auth = inject(Auth);
  await startOverIfNeeded();
  if (!auth.user()) {
    // This also deletes the unsaved texts of a former user of this tab. The question before signing out would quote them.
    auth.restore();
  }
  const isSigningOut = route.data['state'] === 'vontrelLogout';
  // If the session has expired, nothing can keep the user on the page, so don't ask about unsaved text.
  const mayStay = auth.isLoggedIn() && !(isSigningOut && auth.hasRunOut());
  const isSamePage = mayStay && injector.get(StateRouter).isSamePage();
  if (!isSamePage) {
    const leaving = injector.get(Leaving);
    const over = navigationOver(injector.get(Router));
    const mayLeave = async () =>
      (!isSigningOut || (await mayGiveUp(injector, over))) && leaving.isAllowed(isSigningOut, over);
    if (mayStay && !(await mayLeave())) {
      const stateRouter = injector.get(StateRouter);
      // A page that was opened at the URL for signing out shows nothing yet. If its user stays, it opens the home page.
      return stateRouter.current ? false : stateRouter.address('vontrelApp', {});
    }
    injector.get(DialogBoxService).hideDialogBox();
  }
  const next = runInInjectionContext(injector, () => enter(route));
  // `enter` notices if the user has signed out in another window.
  await runInInjectionContext(injector, () => startOverIfNeeded(next));
  return next;
};

/** Opens the requested URL, or `next` if that is another one, in a new page if this one has served somebody else. */
async function startOverIfNeeded(next?: boolean | UrlTree): Promise<void> {
  const pageOwner = inject(PageOwner);
  if (pageOwner.isOver()) {
    const address = String(next instanceof UrlTree ? next : inject(Router).currentNavigation()!.finalUrl);
    pageOwner.startOver(inject(Location).prepareExternalUrl(address));
    // Don't cancel the navigation: the router would return to the previous entry of the browser's history.
    await new Promise(() => undefined);
  }
}

/** Asks about everything that signing out would delete. Loads that code on demand, since the login page doesn't need it. */
async function mayGiveUp(injector: Injector, over: AbortSignal): Promise<boolean> {
  const question =
    injector.get(Leaving).signOutQuestion ??
    runInInjectionContext(injector, (await import('./frame/header/sign-out')).signOutQuestion);
  return question.mayGiveUp(over);
}

/**
 * Returns a signal that is aborted when the current navigation ends. It closes a question about that navigation if the
 * user presses the browser's Back button instead of answering.
 */
function navigationOver(router: Router): AbortSignal {
  const over = new AbortController();
  // While a guard is running, the router emits nothing else.
  router.events.pipe(take(1)).subscribe(() => over.abort());
  return over.signal;
}

function enter(route: ActivatedRouteSnapshot): boolean | UrlTree {
  const auth = inject(Auth);
  const stateRouter = inject(StateRouter);
  const state = route.data['state'] as StateName;
  const loggedIn = auth.isLoggedIn();

  if (needsSession(state)) {
    remember(route);
  }
  if (!loggedIn && state !== 'vontrelLogout') {
    // This also forgets the page if its user has signed out in another window.
    auth.endLostSession();
  }
  // Every box has its own brand, so ignore the brand in the URL.
  const opensBox = loggedIn && state.startsWith('vontrelApp.context');
  inject(TenantChoice).follow(opensBox ? convertToParamMap({}) : route.queryParamMap);

  if (needsSession(state)) {
    return loggedIn || stateRouter.address('vontrelHome', { home: 'login' }, brand(route));
  }
  if (state === 'vontrelHome' || state === 'vontrelHomeDefault') {
    return publicHome(route, loggedIn);
  }
  return state === 'vontrelNewAccount' && loggedIn ? stateRouter.address('vontrelApp', {}) : true;
}

/** Remembers a page for the next login, since the session may end at any moment. */
function remember(route: ActivatedRouteSnapshot): void {
  // After signing out, the browser's Back button leads to pages of the former user.
  if (lastWriter() !== undefined || !isReturn()) {
    // The login decides on the brand and the organization.
    const query: Params = { ...route.queryParams, cluster: undefined, org: undefined };
    const target = { state: { name: route.data['state'] }, toParams: { ...query, ...route.params } };
    keepTargetState(target, !inject(ENVIRONMENT_GLOBALS).SSO_DISABLE);
  }
}

/** Whether the browser returns to a page of its history. It may have to load that page again. */
function isReturn(): boolean {
  // Only pages that were open before have a state in the history.
  const wasOpen = !inject(StateRouter).current && inject(Location).getState() !== null;
  return wasOpen || isBrowsersStep(inject(Router));
}

const forVisitorsOnly = ['', 'home', 'login', 'signup', 'signup-free', 'reset-password'];

function publicHome(route: ActivatedRouteSnapshot, loggedIn: boolean): boolean | UrlTree {
  const stateRouter = inject(StateRouter);
  const { IS_PHONE_BUILD, VN_SERVER } = inject(ENVIRONMENT_GLOBALS);
  const home: string = route.params['home'] ?? '';

  if (loggedIn && forVisitorsOnly.includes(home)) {
    return stateRouter.address('vontrelApp', {}, brand(route));
  }
  if (home !== '' && home !== 'home') {
    return true;
  }
  if (IS_PHONE_BUILD) {
    return stateRouter.address('vontrelHome', { home: 'login' }, brand(route));
  }
  // In a browser, visitors start at the service's public website.
  location.assign(VN_SERVER);
  return false;
}

/** Returns the query parameter that keeps the brand of the current URL in the next one. */
function brand(route: ActivatedRouteSnapshot): { cluster?: string } {
  const cluster = route.queryParamMap.get('cluster');
  return cluster ? { cluster } : {};
}
