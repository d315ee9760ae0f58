import { ListRequest, arranged, pageNumber, pageOf } from '../../requests/lists';
import type { Requests } from '../../requests/serve';
import { belongsTo } from '../groups/membership';
import { contextsIn, oxelsOf } from '../people/acquaintance';
import { personFor } from '../people/data';
import { boxFor } from './asked-box';
import { ancestors, boxRecord, contextRow, oxelRow } from './records';
import { everythingBelow } from './tree';

const OXELS_PER_PAGE = 12;

/** Reading Oxels and contexts. */
export const boxRequests: Requests = {
  signedIn: {
    'POST place/update get-this': ({ user, fields }) => boxRecord(boxFor(user, fields.objid), user),

    'POST place/update list': ({ user, fields }) => {
      const { in_current_cluster: cluster, uid } = fields;
      const wanted = oxelsOf(user, uid ? personFor(uid) : user).filter(
        ({ cluster_id }) => !cluster || cluster_id === Number(cluster),
      );
      const request: ListRequest = { per_page: OXELS_PER_PAGE, ...fields };
      const order_by = request.order_by || 'savedorder';
      return pageOf(arranged(wanted, { ...request, order_by }), request).map((box) => oxelRow(box, user));
    },

    'POST place/update get-my-oxel': ({ user }) => ({
      cell_info: oxelsOf(user).map((box) => oxelRow(box, user)),
    }),

    'GET context': ({ user, query }) => {
      const { id } = boxFor(user, query.objid);
      const below = query.in_all_child === 'yes' ? everythingBelow(id) : contextsIn(id, user);
      const found = arranged(
        below.filter((box) => belongsTo(user, box)),
        query,
      );
      const rows = pageOf(found, query).map((box) => contextRow(box, user));
      return pageNumber(query) === 1 ? { data: rows, total: found.length } : rows;
    },

    'POST context/update get-objdetails': ({ user, fields }) => {
      const { edit, icon, place_image, place_name, parentid } = boxRecord(boxFor(user, fields.objid), user);
      return { edit, placetype: parentid ? 'context' : 'place', icon, place_image, place_name };
    },

    'POST context/update get-objroot': ({ user, fields }) =>
      fields.objid ? ancestors(boxFor(user, fields.objid), user) : [],
  },
};
