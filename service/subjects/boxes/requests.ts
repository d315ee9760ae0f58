/*
 * Answers the requests that read Oxels and contexts. Where a request names a box, `boxFor`
 * resolves the id for the signed-in user, and the functions for records then shape the answer for
 * the same user. The `list` and `GET context` requests first gather candidates, then pass them
 * through `listed`, and only the resulting rows become records.
 */
import { firstWithTotal, listed } from '../../requests/lists';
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
      const oxels = oxelsOf(user, fields.uid ? personFor(fields.uid) : user);
      // `||` also replaces an empty text. The result goes after the spread of `fields`, since the
      // empty value would win otherwise, whereas `per_page` goes before it and is only a default.
      const order_by = fields.order_by || 'savedorder';
      const { rows } = listed(
        oxels,
        { per_page: OXELS_PER_PAGE, ...fields, order_by },
        { filters: { in_current_cluster: ({ cluster_id }, wanted) => cluster_id === Number(wanted) } },
      );
      return rows.map((box) => oxelRow(box, user));
    },

    'POST place/update get-my-oxel': ({ user }) => ({
      cell_info: oxelsOf(user).map((box) => oxelRow(box, user)),
    }),

    'GET context': ({ user, query }) => {
      const { id } = boxFor(user, query.objid);
      // `everythingBelow` knows nothing of the user, so the filter with `belongsTo` has to follow
      // before rows and total are determined.
      const below = query.in_all_child === 'yes' ? everythingBelow(id) : contextsIn(id, user);
      const { rows, total } = listed(
        below.filter((box) => belongsTo(user, box)),
        query,
      );
      return firstWithTotal(
        rows.map((box) => contextRow(box, user)),
        total,
        { page_number: 1, ...query },
      );
    },

    'POST context/update get-objdetails': ({ user, fields }) => {
      // `parentid` is 0 for an Oxel, which makes it a place.
      const { edit, icon, place_image, place_name, parentid } = boxRecord(boxFor(user, fields.objid), user);
      return { edit, placetype: parentid ? 'context' : 'place', icon, place_image, place_name };
    },

    'POST context/update get-objroot': ({ user, fields }) =>
      fields.objid ? ancestors(boxFor(user, fields.objid), user) : [],
  },
};
