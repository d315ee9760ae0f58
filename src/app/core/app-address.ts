import { addressOf } from '../session/states';

/** The word of the app that a box, and the user's own level, begin with. */
export const HOME = 'home';

/** For links: an app inside a box or, with '' for it, at the user's own level. Either's home has the shortest address. */
export function appAddress(uid: number | string, uri = HOME): (string | number)[] {
  if (uid === '') {
    return uri === HOME
      ? addressOf('vontrelApp', {})
      : addressOf('vontrelApp.appdetails', { firstlevelappname: uri });
  }
  const box = { type: 'context', uid };
  return uri === HOME
    ? addressOf('vontrelApp.context', box)
    : addressOf('vontrelApp.context.app', { ...box, appname: uri });
}
