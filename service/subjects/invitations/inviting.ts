import { newId } from '../../data/kept';
import { refuse } from '../../requests/refusal';
import type { StoredBox } from '../boxes/data';
import { hasPlacesFor } from '../boxes/quota';
import { boxWithId, oxelOf } from '../boxes/tree';
import { GUESTS, StoredGroup, groups, regroup } from '../groups/data';
import { belongsTo, groupsOf, groupsWith } from '../groups/membership';
import { newGroups } from '../groups/new-groups';
import { announceInvitations } from '../messages/announcements';
import { Person, personWithEmail } from '../people/data';
import { Addressee, StoredInvitation, invitations } from './data';

export const invitationsFor = ({ email }: Person): StoredInvitation[] =>
  invitations.all.filter((invitation) => invitation.email === email);

/**
 * Invites people to groups, except to those that they already belong to or are invited to. Returns the new invitations.
 */
export function invite(
  from: Person,
  box: StoredBox,
  groups: readonly StoredGroup[],
  addressees: readonly Addressee[],
): StoredInvitation[] {
  checkPlaces(
    addressees.map(({ email }) => personWithEmail(email)),
    groups,
    box,
  );
  const sent = addressees
    .map(({ email, name }) => {
      const person = personWithEmail(email);
      const known = new Set([
        ...(person ? groupsWith(person, box.id).map(({ id }) => id) : []),
        ...invitations.all.filter((open) => open.email === email).flatMap(({ groupIds }) => groupIds),
      ]);
      const groupIds = groups.map(({ id }) => id).filter((id) => !known.has(id));
      return { id: newId(), fromId: from.id, boxId: box.id, groupIds, email, name };
    })
    .filter(({ groupIds }) => groupIds.length > 0);
  if (sent.length === 0) {
    refuse(
      'Chi hai scelto fa già parte di questi gruppi o è già stato invitato.',
      'Everyone you chose is already in these groups or has already been invited.',
    );
  }
  invitations.add(...sent);
  announceInvitations(sent);
  return sent;
}

/** Refuses if the plan has no room for the person, who is `undefined` without an account. */
export function checkMayJoin({ boxId, groupIds }: StoredInvitation, person?: Person): void {
  const groups = groupsOf(boxId).filter(({ id }) => groupIds.includes(id));
  checkPlaces([person], groups, boxWithId(boxId)!);
}

/**
 * Adds a person to the groups of an invitation. People in a context also become guests of its Oxel, or else they
 * couldn't find the context.
 */
export function join(person: Person, invitation: StoredInvitation): void {
  regroup(person.id, ({ id }) => invitation.groupIds.includes(id) || undefined);
  const oxel = oxelOf(boxWithId(invitation.boxId)!);
  if (!belongsTo(person, oxel)) {
    const { id } = guestsOf(oxel);
    regroup(person.id, (group) => group.id === id || undefined);
  }
  closeInvitation(invitation);
}

/** Removes an invitation that was answered or withdrawn. */
export function closeInvitation(invitation: StoredInvitation): void {
  invitations.remove((other) => other === invitation);
  announceInvitations([invitation]);
}

/** Removes invitations whose groups have all been deleted. */
export function closePointlessInvitations(): void {
  const groupIds = new Set(groups.all.map(({ id }) => id));
  invitations.all
    .filter((invitation) => !invitation.groupIds.some((id) => groupIds.has(id)))
    .forEach(closeInvitation);
}

/** Returns the guest group of an Oxel, and creates a new one if an administrator has deleted it. */
function guestsOf(oxel: StoredBox): StoredGroup {
  const found = groupsOf(oxel.id).find(({ category }) => category === GUESTS);
  if (found) {
    return found;
  }
  const guests = { ...newGroups(oxel.id, { administrators: [] })[2], id: newId() };
  groups.add(guests);
  return guests;
}

function checkPlaces(
  people: readonly (Person | undefined)[],
  groups: readonly StoredGroup[],
  box: StoredBox,
): void {
  const areGuests = groups.every(({ category }) => category === GUESTS);
  if (!areGuests && !hasPlacesFor(people, oxelOf(box))) {
    refuse(
      'Il piano non ha abbastanza posti per membri liberi: si può entrare solo come ospiti.',
      "The plan doesn't have enough free member slots: people can only join as guests.",
      { error_code: 601 },
    );
  }
}
