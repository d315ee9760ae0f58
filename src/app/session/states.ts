import type { Params } from '@angular/router';

/**
 * URL paths of all screens, by the names that are used to navigate there. If several match a URL, the order in
 * `routes.ts` decides: "/logout" and "/register", for example, would also match the path of an app.
 */
export const states = {
  createServiceProvider: 'service-provider/new',
  editServiceProvider: 'service-provider/:id/edit',
  vontrelVerifyEmail: 'verify-email/:keyOne/:keyTwo',
  vontrelUserProfile: 'profile/:uid',
  vontrelLogout: 'logout',
  createOrganization: 'create-organization',
  register: 'register',
  vontrelUpdatePassword: 'public/:home/:token',
  vontrelNewAccount: 'public/:home/:key1/:key2',
  vontrelHome: 'public/:home',
  vontrelHomeDefault: 'public',
  vontrelApp: '',
  'vontrelApp.appdetails': ':firstlevelappname',
  'vontrelApp.appdetails.action': 'places/new',
  'vontrelApp.myplacesOnlyInCluster': ':firstlevelappname/cluster/:cluster',
  'vontrelApp.context': ':type/:uid',
  'vontrelApp.context.app': ':type/:uid/:appname',
  'vontrelApp.context.action': ':type/:uid/:appname/:id/:action',
  'vontrelApp.context.subapp': ':type/:uid/:appname/:subappname',
} as const;

export type StateName = keyof typeof states;

type ParamsIn<Path> = Path extends `${infer First}/${infer Rest}`
  ? ParamsIn<First> | ParamsIn<Rest>
  : Path extends `:${infer Name}`
    ? Name
    : never;

/** Parameters in the URL of a screen. */
export type StateParams<Name extends StateName> = Record<ParamsIn<(typeof states)[Name]>, string | number>;

const withoutSession: readonly StateName[] = [
  'vontrelVerifyEmail',
  'vontrelLogout',
  'createOrganization',
  'register',
  'vontrelUpdatePassword',
  'vontrelNewAccount',
  'vontrelHome',
  'vontrelHomeDefault',
];

export function needsSession(state: StateName): boolean {
  return !withoutSession.includes(state);
}

/** Returns the router commands of a screen, one for each path segment, so that the router escapes the values. */
export function addressOf<Name extends StateName>(
  name: Name,
  params: StateParams<Name>,
): (string | number)[] {
  const values: Record<string, string | number> = params;
  const segments = states[name].split('/').filter(Boolean);
  return ['/', ...segments.map((segment) => (segment.startsWith(':') ? values[segment.slice(1)] : segment))];
}

/** Returns the parameters that aren't in the path of a screen. */
export function queryOf(name: StateName, params: Params): Params {
  const segments = states[name].split('/');
  return Object.fromEntries(Object.entries(params).filter(([param]) => !segments.includes(`:${param}`)));
}
