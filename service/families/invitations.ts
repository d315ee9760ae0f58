/*
 * Lists the invitations open for the signed-in person and lets them accept or decline one. Both
 * answers go through `take`, which removes the invitation from the shared `data.invitations`
 * first, so the list returned after accepting no longer holds it. Accepting also updates the
 * person's groups through `regroup`, while declining returns just the record of the removed
 * invitation.
 */
import type { ReceivedInvitation } from '../../src/contract/invitations';
import { announceInvitation } from '../announcements';
import { regroup } from '../data/changes';
import { data } from '../data/current';
import { personWithId } from '../data/membership';
import type { Person, StoredInvitation } from '../data/model';
import { boxWithId } from '../data/tree';
import type { Family } from '../family';
import { oxelRow } from '../records/boxes';
import { refuse } from '../refusal';

/** Invitations to people who have an account. */
export const invitations: Family = {
  signedIn: {
    'GET received-invitations': ({ user }) => openFor(user).map(invitationRecord),

    'POST group/update accept': ({ user, fields }) => {
      const { groupIds, oxelId } = take(user, fields.invid);
      // The callback gives `true` for the groups of the invitation and `undefined`, not `false`,
      // for the others.
      regroup(user.id, ({ id }) => groupIds.includes(id) || undefined);
      return [openFor(user).map(invitationRecord), [oxelRow(boxWithId(oxelId)!, user)]];
    },

    'POST group/update decline': ({ user, fields }) => [[invitationRecord(take(user, fields.invid))]],
  },
};

const openFor = (user: Person): StoredInvitation[] => data.invitations.filter(({ toId }) => toId === user.id);

/** An invitation is answered once. */
function take(user: Person, id: unknown): StoredInvitation {
  // An id that isn't a number becomes NaN, equals no id and ends in the refusal, just like the id
  // of an invitation to someone else.
  const taken =
    openFor(user).find((invitation) => invitation.id === Number(id)) ??
    refuse('Questo invito non è più valido.', 'This invitation is no longer valid.');
  data.invitations = data.invitations.filter((other) => other !== taken);
  announceInvitation(user.id, taken.oxelId);
  return taken;
}

function invitationRecord({ id, fromId, oxelId, groupIds }: StoredInvitation): ReceivedInvitation {
  const from = personWithId(fromId);
  const oxel = boxWithId(oxelId)!;
  return {
    id,
    from_name: `${from.name} ${from.surname}`,
    from_img: from.image,
    group_name: data.groups.find((group) => groupIds.includes(group.id))?.name ?? '',
    place_name: oxel.name,
    place_img: oxel.image,
  };
}
