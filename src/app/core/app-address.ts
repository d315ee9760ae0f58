import { addressOf } from '../session/states';

/** The word of the app that a box, and the user's own level, begin with. */
export const HOME = 'home';

/**
 * For links: an app inside a box or, with '' for it, at the user's own level. Either's home has the shortest address.
 * `tab` is one of several that an app inside a box may have.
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
