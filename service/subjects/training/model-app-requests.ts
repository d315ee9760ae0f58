import type { ForgeAppChoice } from '../../../src/contract/training';
import { refuse } from '../../requests/refusal';
import type { Requests, SignedInAsk } from '../../requests/serve';
import { boxFor, editableBoxFor } from '../boxes/asked-box';
import { askedRegistry } from './asked-scope';
import { registries } from './data';

/** Chooses the app that shows the 3D models of a box. */
export const modelAppRequests: Requests = {
  signedIn: {
    'PUT message/my/pbi-apps': ({ user, query }): ForgeAppChoice => {
      editableBoxFor(user, query.context_id);
      const { registry } = askedRegistry(user, query);
      const { apps = [] } = registry.modelApps;
      const default_app =
        apps.find(({ id }) => id === Number(query.user_connector_app_id)) ??
        refuse('Questa app non è più collegata.', 'This app is no longer connected.');
      registries.change(registry, { modelApps: { apps, default_app } });
      return { default_app };
    },
  },
};

/** Answers `GET message/my/pbi-apps` for 3D models. The same request also lists the business reports. */
export function modelAppsFor({ user, query }: SignedInAsk): ForgeAppChoice {
  const { id } = boxFor(user, query.context_id);
  return registries.all.find(({ boxId }) => boxId === id)?.modelApps ?? {};
}
