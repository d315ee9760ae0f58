import { refuse } from '../../requests/refusal';
import type { Person } from '../people/data';
import { AskingApp, appsOn } from './apps';
import { boxFor } from './asked-box';
import type { StoredBox } from './data';

/** Rights are kept by instance: another app of the box, or the same one of another box, is no good. */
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
