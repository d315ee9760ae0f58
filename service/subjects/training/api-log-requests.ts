/*
 * Returns one page of the log entries of a single box, to users who may edit that box.
 */
import { listed } from '../../requests/lists';
import { insistOn } from '../../requests/refusal';
import type { Requests } from '../../requests/serve';
import { editableBoxFor } from '../boxes/asked-box';
import { PAGED, askedRegistry } from './asked-scope';
import { apiLog } from './data';

/** Log of people whom an external interface named although they aren't in the registry. */
export const apiLogRequests: Requests = {
  signedIn: {
    'GET kmxdata/courses-api-log': ({ user, query }) => {
      insistOn(query, 'env', ...PAGED);
      const { id } = editableBoxFor(user, query.context_id);
      // Called for its refusal alone: the request must also come from an app that has access to
      // the registry.
      askedRegistry(user, query);
      const entries = apiLog.all.filter(({ boxId }) => boxId === id);
      const { rows, total } = listed(entries, query);
      // Setting `boxId` to undefined drops it when the reply becomes JSON.
      return { error_log: { total, items: rows.map((entry) => ({ ...entry, boxId: undefined })) } };
    },
  },
};
