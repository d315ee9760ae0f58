/*
 * Reads and switches the right to create offers, which is kept as the flag `looksAfterCourses` on
 * each group. Administrators have the right through their category, so their flag is neither
 * consulted nor changed.
 */
import type { ProductSetting } from '../../../src/contract/store';
import { bit } from '../../requests/bit';
import { refuse } from '../../requests/refusal';
import type { Requests } from '../../requests/serve';
import { arrangeableBoxFor, boxFor } from '../boxes/asked-box';
import { ADMINISTRATORS, groups } from '../groups/data';
import { groupsOf } from '../groups/membership';

/** Which groups may create offers in an Oxel and in the contexts below it. */
export const offerRightRequests: Requests = {
  signedIn: {
    'GET courses/setting/context/:id': ({ user, params }): ProductSetting[] =>
      groupsOf(boxFor(user, params.id).id).map(({ id, name, boxId, category, looksAfterCourses }) => ({
        groupId: id,
        groupName: name,
        placeId: boxId,
        category,
        isEnabled: bit(category === ADMINISTRATORS || !!looksAfterCourses),
      })),

    'PUT courses/setting/context/:id': ({ user, params, fields }) => {
      // The group is looked up only among those of the box in the path, so the id of a group from
      // elsewhere is refused like an unknown one.
      const group =
        groupsOf(arrangeableBoxFor(user, params.id).id).find(({ id }) => id === Number(fields.group_id)) ??
        refuse('Questo gruppo non esiste più.', 'This group no longer exists.');
      if (group.category === ADMINISTRATORS) {
        refuse('Gli amministratori hanno sempre questo diritto.', 'Administrators always have this right.');
      }
      // Any action other than "CREATE" takes the right away.
      groups.change(group, { looksAfterCourses: fields.action === 'CREATE' });
    },
  },
};
