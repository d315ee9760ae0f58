import { refuse } from '../../requests/refusal';
import type { Person } from '../people/data';
import { AskingApp, appsOn } from './apps';
import { boxFor } from './asked-box';
import type { StoredBox } from './data';

/**
 * Returns the app that a request names by `app_uid`, if it is one of `fids`. Rights are granted per instance, so the
 * same app of another box is refused.
 */
export function askedApp(
  user: Person,
  { context_id, app_uid }: Record<string, unknown>,
  fids: readonly string[],
): AskingApp {
  const box = boxFor(user, context_id);
  const app = appsOn(box).find((one) => one.app_uid === app_uid && fids.includes(one.fid));
  return app ? { app, box } : refuseApp(box);
}

export const refuseApp = ({ name }: StoredBox): never =>
  refuse(`Questa app non è attiva in «${name}».`, `This app isn't turned on in “${name}”.`);
