import { listed } from '../../requests/lists';
import type { Requests } from '../../requests/serve';
import { editableBoxFor } from '../boxes/asked-box';
import { askedRegistry } from './asked-scope';
import { apiLog } from './data';

/** Whom an outside interface has named, though the registry doesn't know them. */
export const apiLogRequests: Requests = {
  signedIn: {
    'GET kmxdata/courses-api-log': ({ user, query }) => {
      const { id } = editableBoxFor(user, query.context_id);
      askedRegistry(user, query);
      const entries = apiLog.all.filter(({ boxId }) => boxId === id);
      const { rows, total } = listed(entries, query);
      return { error_log: { total, items: rows.map((entry) => ({ ...entry, boxId: undefined })) } };
    },
  },
};
