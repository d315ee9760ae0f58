/**
 * Every screen that has an address, by the name under which the others go to it. Addresses are matched
 * in this order: "/logout" and "/register" would also be names of an app.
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

/** The parameters that the address of a state needs. */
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

/** The address as the router wants it, one command for each segment, so that it escapes their values. */
export function addressOf<Name extends StateName>(
  name: Name,
  params: StateParams<Name>,
): (string | number)[] {
  const values: Record<string, string | number> = params;
  const segments = states[name].split('/').filter(Boolean);
  return ['/', ...segments.map((segment) => (segment.startsWith(':') ? values[segment.slice(1)] : segment))];
}
