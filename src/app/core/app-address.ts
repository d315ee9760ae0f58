import { addressOf } from '../session/states';

/** `uri` of the app with which a box, and the user's root, open. Links leave it out. */
export const HOME = 'home';

/**
 * Router commands for a link to an app: in the box with the id `uid` or, if that is `''`, at the user's root. The home
 * page has the shortest URL. `tab` names a tab of an app inside a box.
 */
export function appAddress(uid: number | string, uri = HOME, tab = ''): (string | number)[] {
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
