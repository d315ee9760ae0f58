/*
 * Answers the requests that read and change groups. Each handler first finds the box or group
 * through a function that also checks the user's rights, then validates the input, and changes
 * `groups` last. Losing a group is not the same as leaving the box: after a change that takes
 * groups away, `keepInBox` notes people without any group in `ungrouped`, and only `removeFromBox`
 * ends their membership. The owner of a box has to stay among its administrators, which
 * `checkNotOwner` enforces.
 */
import { bit } from '../../requests/bit';
import { required } from '../../requests/fields';
import { listed } from '../../requests/lists';
import { refuse } from '../../requests/refusal';
import type { Requests } from '../../requests/serve';
import { arrangeableBoxFor, boxFor, editableBoxFor } from '../boxes/asked-box';
import type { StoredBox } from '../boxes/data';
import { idsFrom } from '../boxes/tree';
import { closePointlessInvitations } from '../invitations/inviting';
import { Person, personFor, personWithId } from '../people/data';
import { personRecord } from '../people/records';
import { ADMINISTRATORS, GUESTS, MEMBERS, StoredGroup, addGroup, groups, regroup, ungrouped } from './data';
import { belongsTo, groupsOf, groupsWith, peopleIn } from './membership';
import { groupRecord } from './records';

type Fields = Record<string, unknown>;

/** Reading and changing the groups of a box and their members. */
export const groupRequests: Requests = {
  signedIn: {
    'GET context/:id/groups': ({ user, params, query }) => {
      const box = boxFor(user, params.id);
      // The query is spread last, so an order that it asks for replaces the default. With `active`
      // set to "true" only active groups pass the filter; other values let all pass.
      const { rows, total } = listed(
        groupsOf(box.id),
        { order_by: 'savedorder', ...query },
        { filters: { active: ({ active }, wanted) => active || wanted !== 'true' } },
      );
      return { groups: rows.map((group) => groupRecord(group, user, box)), total };
    },

    'POST service/serviceAPI get-groups': ({ user, fields }) => {
      const box = boxFor(user, fields['place-id']);
      return groupsOf(box.id).map((group) => groupRecord(group, user, box));
    },

    'GET group/:id/members': ({ user, params }) => membersOf([groupFor(user, params.id)]),

    'GET groups/members': ({ user, query }) => {
      const ids = query.groups?.split('|') ?? [];
      const chosen = ids.map((id) => groupFor(user, id));
      // Somebody who is in several of the chosen groups is listed once, because `peopleIn`
      // collects the ids in a set.
      return membersOf(chosen);
    },

    'POST group/update create': ({ user, fields }) => {
      const box = arrangeableBoxFor(user, fields.objid);
      // Any category other than guests becomes members, even "0", so this request can't create a
      // second group of administrators.
      const category = fields.category === GUESTS ? GUESTS : MEMBERS;
      const group = addGroup({ boxId: box.id, category, creator_id: user.id, ...described(fields) });
      return [valuesOf(group)];
    },

    'POST group/update update': ({ user, fields }) => {
      const { group } = editableGroup(user, fields.groupid);
      return [valuesOf(groups.change(group, described(fields)))];
    },

    'POST group/update delete': ({ user, fields }) => {
      const { group, box } = removableGroup(user, fields.groupid);
      groups.remove((other) => other === group);
      // Has to follow the removal. Before it, the members would still count as belonging to the
      // box through this group, and nobody would be kept.
      keepInBox(box, group.members);
      closePointlessInvitations();
      return [[{ id: group.id }]];
    },

    'POST group/update set-view': ({ user, fields }) => {
      const { group, box } = editableGroup(user, fields.groupid);
      return [groupRecord(groups.change(group, { active: true }), user, box)];
    },

    'POST group/update unset-view': ({ user, fields }) => {
      // Deactivating is stricter than activating above: the group of administrators is refused
      // here.
      const { group, box } = removableGroup(user, fields.groupid);
      return [groupRecord(groups.change(group, { active: false }), user, box)];
    },

    'POST group/update get-ug': ({ user, fields }) => {
      const box = boxFor(user, fields.objid);
      return groupsWith(personFor(fields.tguser), box.id).map(({ id, name, category }) => ({
        id,
        name,
        category,
      }));
    },

    'POST group/update modify-ug': ({ user, fields }) => {
      const box = editableBoxFor(user, fields.objid);
      const person = personFor(fields.tguser);
      const { id } = person;
      const chosen = numbers(fields.newgroups);
      // The owner may change groups freely as long as an administrators' group is among the chosen
      // ones. With the ids that `newGroups` gives box 1, [10, 11] is accepted for the owner and
      // [11, 12] is refused.
      const administrates = groupsOf(box.id).some(
        (group) => group.category === ADMINISTRATORS && chosen.includes(group.id),
      );
      if (!administrates) {
        checkNotOwner(box, id);
      }
      // Read before `regroup`, which may take away the last group. Afterwards a former member
      // would look like a stranger, and a stranger for whom no group is chosen must not be added
      // to the box.
      const wasHere = belongsTo(person, box);
      // `undefined` leaves the person's groups in other boxes as they are.
      regroup(id, (group) => (group.boxId === box.id ? chosen.includes(group.id) : undefined));
      keepInBox(box, wasHere ? [id] : []);
    },

    'POST group/update modify-gu': ({ user, fields }) => {
      const { group, box } = editableGroup(user, fields.group_id);
      const members = numbers(fields.member_list).map((id) => personFor(id).id);
      if (group.category === ADMINISTRATORS && !members.includes(box.owner_id)) {
        // Compares the owner with themselves and so always refuses; the condition above has
        // already found that the owner would be missing.
        checkNotOwner(box, box.owner_id);
      }
      groups.change(group, { members });
      keepInBox(box, group.members);
    },

    'POST group/update kickout-user': ({ user, fields }) => {
      const box = editableBoxFor(user, fields.objid);
      const { id } = personFor(fields.tguser);
      checkNotOwner(box, id);
      // No `keepInBox` afterwards, since it is meant for people who stay in the box.
      removeFromBox(box, id);
      return [[{ id }]];
    },
  },
};

function groupFor(user: Person, id: unknown): StoredGroup {
  const group = groups.all.find((candidate) => candidate.id === Number(id));
  if (!group) {
    refuse('Questo gruppo non esiste.', "This group doesn't exist.");
  }
  // The result isn't needed. The call applies the box's own check on the user to every request
  // that names a group.
  boxFor(user, group.boxId);
  return group;
}

const membersOf = (chosen: readonly StoredGroup[]) => ({
  members: peopleIn(chosen).map(personRecord),
});

/** The service sends no more than this about a group that it has just created or changed. */
const valuesOf = ({ id, name, descr, category, active }: StoredGroup) => ({
  id,
  name,
  descr,
  category,
  active: bit(active),
});

const described = (fields: Fields): Pick<StoredGroup, 'name' | 'descr'> => ({
  name: required(fields.name, 'Inserisci un nome.', 'Enter a name.'),
  descr: String(fields.descr ?? ''),
});

/**
 * The ids are compared strictly with numeric ones, so ["11", "12"] has to become [11, 12].
 * Anything but an array counts as an empty choice, which in `modify-ug` takes the person out of
 * all groups of the box.
 */
const numbers = (ids: unknown): number[] => (Array.isArray(ids) ? ids.map(Number) : []);

function editableGroup(user: Person, id: unknown): { group: StoredGroup; box: StoredBox } {
  const group = groupFor(user, id);
  // Whoever created the group needs only access to the box; everybody else must be allowed to edit
  // it.
  const box = group.creator_id === user.id ? boxFor(user, group.boxId) : editableBoxFor(user, group.boxId);
  return { group, box };
}

function removableGroup(user: Person, id: unknown): { group: StoredGroup; box: StoredBox } {
  const found = editableGroup(user, id);
  if (found.group.category === ADMINISTRATORS) {
    refuse(
      'Il gruppo degli amministratori non si può eliminare né disattivare.',
      "The group of administrators can't be deleted or deactivated.",
    );
  }
  return found;
}

/** Removes a person from the box and from all contexts below it. */
function removeFromBox(box: StoredBox, personId: number): void {
  const left = idsFrom(box);
  regroup(personId, ({ boxId }) => (left.has(boxId) ? false : undefined));
  // Without this, a person noted as having no group would still belong to the box.
  ungrouped.remove((row) => row.personId === personId && left.has(row.boxId));
}

/** Lets people stay in the box after they have lost their last group there. */
function keepInBox(box: StoredBox, people: readonly number[]): void {
  // `belongsTo` also looks at `ungrouped`, so somebody already noted there doesn't get a second
  // row.
  const alone = people.filter((id) => !belongsTo(personWithId(id), box));
  ungrouped.add(...alone.map((personId) => ({ boxId: box.id, personId })));
}

/** Refuses to remove the owner, so that a box always has an administrator. */
function checkNotOwner(box: StoredBox, personId: number): void {
  if (personId === box.owner_id) {
    refuse(
      'Il proprietario non si può rimuovere: deve restare amministratore.',
      "The owner can't be removed, and has to remain an administrator.",
    );
  }
}
