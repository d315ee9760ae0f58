import { addressOf } from '../session/states';
import type { AnyId } from './ids';

/** `uri` of the default app, both in a box and at the root above all Oxels. URLs don't contain it. */
export const HOME = 'home';

/**
 * Returns the router commands for a link to an app. `uid` is the id of the box, or `''` for an app at the root above
 * all Oxels. `tab` is the id of the tab to open, and is ignored at the root.
 */
export function appAddress(uid: AnyId, uri = HOME, tab = ''): (string | number)[] {
  if (uid === '') {
    return uri === HOME
      ? addressOf('vontrelApp', {})
      : addressOf('vontrelApp.appdetails', { firstlevelappname: uri });
  }
  const box = { type: 'context', uid };
  if (tab) {
    return addressOf('vontrelApp.context.subapp', { ...box, appname: uri, subappname: tab });
  }
  return uri === HOME
    ? addressOf('vontrelApp.context', box)
    : addressOf('vontrelApp.context.app', { ...box, appname: uri });
}
