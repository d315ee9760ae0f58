/*
 * Defines which page opens at which URL and what is loaded for it. `state` is the base: it takes
 * the path from `states` and attaches the guard and the state's name, which the guard reads to
 * decide on access. `publicState` and `publicPage` build on it for visitors' pages and load
 * translations along with each lazy page. The table groups most routes under four frames, for the
 * wizards, the public pages, the profile and the app, and ends with a fallback for unknown URLs.
 */
import { Injector, Type, inject } from '@angular/core';
import { CanMatchFn, Route, Routes } from '@angular/router';

import { VnLogin } from './public/vn-login';
import { VnLogout } from './public/vn-logout';
import { VnPublicFrame } from './public/vn-public-frame';
import { routeGuard } from './route-guard';
import { StateRouter } from './session/state-router';
import { StateName, states } from './session/states';
import { ENVIRONMENT_GLOBALS } from './startup/environment-globals';
import { TextKey, Translations } from './startup/translations';

/** A route without its path, which is defined in `states`. */
type Screen = Omit<Route, 'path' | 'title' | 'loadComponent'> & { title?: TextKey; loadComponent?: LoadPage };

type LoadPage = () => Promise<Type<unknown>>;

/**
 * The order of the spreads matters. A screen may replace `canActivate`, and then has to list
 * `routeGuard` itself, as `settings` does. `data` comes last and merges, so the name stays next to
 * the screen's own values: `vontrelApp.appdetails.action` ends up with `state`,
 * `firstlevelappname` and `subappname`.
 */
function state(name: StateName, screen: Screen): Route {
  return {
    path: states[name],
    canActivate: [routeGuard],
    runGuardsAndResolvers: 'always',
    ...screen,
    data: { state: name, ...screen.data },
  };
}

/** Returns a route that visitors may open without signing in. */
function publicState(name: StateName, { loadComponent, ...screen }: Screen): Route {
  // Adds `loadComponent` only if the screen has one. The router rejects a route with both this and
  // `component`, which the login page has.
  return {
    ...state(name, screen),
    ...(loadComponent && { loadComponent: () => withTexts('visitors', loadComponent) }),
  };
}

/** Loads a page and its translations in parallel. Before that, only the translations of the login page are loaded. */
async function withTexts(whose: 'visitors' | 'all', load: LoadPage): Promise<Type<unknown>> {
  // Both calls happen before the first `await` takes effect, since `inject` works only while the
  // caller's injection context is active. If either part fails, the whole promise rejects.
  const [page] = await Promise.all([load(), inject(Translations).useFor(whose)]);
  return page;
}

/**
 * These pages share the state `vontrelHome` and its path, so the second segment of the URL tells
 * them apart: `/public/login` has the segments `public` and `login`, which fits the `home` value
 * `login`. The plain `vontrelHome` route has no such check and must come after them, or it would
 * win.
 */
function publicPage(home: string, screen: Screen): Route {
  return publicState('vontrelHome', { canMatch: [(_, [, segment]) => segment.path === home], ...screen });
}

const updatePassword: Screen = {
  title: 'FORGOT_PWD_PAGE.UPDATE.TITLE',
  loadComponent: () => import('./public/vn-update-password').then((m) => m.VnUpdatePassword),
};

const invitedSignUp: Screen = {
  title: 'LOGIN_PAGE.SECTION2.JOIN_US',
  loadComponent: () => import('./public/vn-invited-sign-up').then((m) => m.VnInvitedSignUp),
};

function loadFrame(): Promise<Type<unknown>> {
  // Keep the injector now: once the import has finished, `inject` no longer works.
  const injector = inject(Injector);
  // Not awaited, so that these requests don't hold up the frame.
  void import('./frame/first-questions')
    .then((m) => injector.get(m.FirstQuestions).ask())
    // `FirstQuestions` only requests the data of the first page in advance. If its code can't be loaded, the page sends
    // these requests itself.
    .catch(() => undefined);
  return withTexts('all', () => import('./frame/vn-layout').then((m) => m.VnLayout));
}

const loadPageFrame = () =>
  withTexts('all', () => import('./frame/vn-page-frame').then((m) => m.VnPageFrame));

const organizationWizard: Screen = {
  title: 'INSIDE_PAGE.ORGANIZATIONS.REGISTER_ORGANIZATION_PANEL.TITLE',
  loadComponent: () =>
    import('./public/organization/vn-user-create-wizard').then((m) => m.VnUserCreateWizard),
};

/**
 * Loads the translations itself, because its routes use `state`, which, unlike `publicState`, adds
 * none.
 */
const loadSellerWizard = () =>
  withTexts('all', () => import('./shop/sellers/vn-service-provider').then((m) => m.VnServiceProvider));

/** Keeps a group of routes with an empty path from matching the root URL, which opens the user's dashboard. */
const notAtHome: CanMatchFn[] = [(_, segments) => segments.length > 0];

/** A route without a component of its own: the surrounding frame selects the page by the URL. */
const insideFrame: Screen = { children: [] };

/**
 * Used as a guard: returning an address ends the current navigation and starts one to the app.
 */
const goToApp = () => inject(StateRouter).address('vontrelApp', {});

/**
 * Returns true so that it doesn't decide the navigation. The router takes the first result in the
 * list of guards that isn't true, which for a passing `routeGuard` is the address from `goToApp`.
 */
const openSettings = () => {
  void inject(StateRouter).openOutside('settings.profile');
  return true;
};

/** The order matters: the first matching route wins. */
export const routes: Routes = [
  state('vontrelLogout', { component: VnLogout }),
  {
    path: '',
    // Brings no translations of its own; the routes inside load them with their pages.
    loadComponent: () => import('./frame/vn-wizard-frame').then((m) => m.VnWizardFrame),
    canMatch: notAtHome,
    children: [
      publicState('createOrganization', organizationWizard),
      publicState('register', organizationWizard),
      state('createServiceProvider', { title: 'MISC.CREATE_SELLER', loadComponent: loadSellerWizard }),
      state('editServiceProvider', { title: 'MISC.UPDATE_SELLER', loadComponent: loadSellerWizard }),
    ],
  },
  {
    path: '',
    component: VnPublicFrame,
    canMatch: notAtHome,
    children: [
      publicState('vontrelVerifyEmail', {
        title: 'LOGIN_PAGE.SECTION1.TITLE',
        loadComponent: () => import('./public/vn-verify-email').then((m) => m.VnVerifyEmail),
      }),
      publicState('vontrelUpdatePassword', updatePassword),
      publicState('vontrelNewAccount', invitedSignUp),
      // The login page isn't loaded lazily, since it is the first page of every new user.
      publicPage('login', { title: 'LOGIN_PAGE.SECTION1.TITLE', component: VnLogin }),
      publicPage('reset-password', {
        title: 'FORGOT_PWD_PAGE.SECTION1.TITLE',
        loadComponent: () => import('./public/vn-reset-password').then((m) => m.VnResetPassword),
      }),
      publicPage('update-password', updatePassword),
      publicPage('signup', invitedSignUp),
      publicPage('signup-free', {
        title: 'LOGIN_PAGE.SECTION2.JOIN_US',
        loadComponent: () => import('./public/vn-free-sign-up').then((m) => m.VnFreeSignUp),
      }),
      publicPage('get-invite', {
        title: 'REQUEST_INVITATION_PAGE.TITLE',
        loadComponent: () => import('./public/vn-invitation-request').then((m) => m.VnInvitationRequest),
      }),
      publicPage('contact', {
        title: 'CONTACT_FORM.TITLE',
        loadComponent: () => import('./public/vn-contact').then((m) => m.VnContact),
      }),
      publicPage('cookies-policy', {
        title: 'MISC.COOKIE_POLICY',
        loadComponent: () => import('./public/vn-cookies-policy').then((m) => m.VnCookiesPolicy),
      }),
      publicPage('settings', { children: [], canActivate: [routeGuard, openSettings, goToApp] }),
      publicState('vontrelHome', { children: [], canActivate: [routeGuard, goToApp] }),
      publicState('vontrelHomeDefault', { children: [] }),
    ],
  },
  {
    path: '',
    loadComponent: loadPageFrame,
    canMatch: notAtHome,
    children: [
      state('vontrelUserProfile', {
        title: 'NOUNS.PROFILE',
        // Needs no `withTexts`, since the frame around it loads all translations.
        loadComponent: () => import('./people/profile/vn-user-profile').then((m) => m.VnUserProfile),
      }),
    ],
  },
  {
    path: '',
    loadComponent: loadFrame,
    children: [
      state('vontrelApp', insideFrame),
      state('vontrelApp.appdetails', insideFrame),
      state('vontrelApp.appdetails.action', {
        ...insideFrame,
        data: { firstlevelappname: 'places', subappname: 'new' },
      }),
      state('vontrelApp.myplacesOnlyInCluster', insideFrame),
      state('vontrelApp.context', insideFrame),
      state('vontrelApp.context.app', insideFrame),
      state('vontrelApp.context.action', insideFrame),
      state('vontrelApp.context.subapp', insideFrame),
    ],
  },
  { path: '**', redirectTo: () => (inject(ENVIRONMENT_GLOBALS).IS_PHONE_BUILD ? '/login' : '/') },
];
