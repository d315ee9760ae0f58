/*
 * Expands the compact seed rows into the boxes, groups and invitations that the service stores.
 * Everything starts from `boxesOf`, which puts the Oxel before its contexts; groups are derived
 * from those boxes, and invitations from the groups.
 */
import { cover, icon } from '../../../pictures/addresses';
import { MEMBERS, StoredGroup } from '../../groups/data';
import { newGroups } from '../../groups/new-groups';
import type { StoredInvitation } from '../../invitations/data';
import type { StoredBox } from '../data';
import type { OxelRow } from './oxels';

const MEGABYTE = 1024 ** 2;

export const boxesOf = (oxel: OxelRow): StoredBox[] => [oxelBox(oxel), ...contextBoxes(oxel)];

export function groupsOf(oxel: OxelRow): StoredGroup[] {
  const { owner, administrators = [], members, guests, closed = [], deactivated = [] } = oxel;
  return boxesOf(oxel).flatMap(({ id }) => {
    // Looked up for each box by itself, so closing a context doesn't close those below it. The
    // list replaces the usual members and drops the guests, but owner and administrators stay.
    const only = closed.find(({ contexts }) => contexts.includes(id));
    const groups = newGroups(id, {
      administrators: [owner, ...administrators],
      ...(only ? { members: only.members } : { members, guests }),
    });
    return deactivated.includes(id) ? groups.map((group) => ({ ...group, active: false })) : groups;
  });
}

/** Invitations to an Oxel as a member, which include all of its contexts. */
export const invitationsTo = (oxel: OxelRow): StoredInvitation[] =>
  (oxel.invited ?? []).map((name, index) => ({
    id: oxel.id * 100 + index,
    fromId: oxel.owner,
    email: `${name}@vontrel.example`,
    name,
    boxId: oxel.id,
    groupIds: groupsOf(oxel)
      .filter(({ category }) => category === MEMBERS)
      .map(({ id }) => id),
  }));

function oxelBox(oxel: OxelRow): StoredBox {
  const { id, name, descr, theme, cluster, organization, owner, megabytes, seats } = oxel;
  return {
    id,
    parentid: 0,
    name,
    descr,
    image: cover(theme, id),
    icon: icon(theme),
    cluster_id: cluster,
    organization_id: organization,
    owner_id: owner,
    space: megabytes * MEGABYTE,
    seats,
  };
}

/** Parses the outline of contexts. Each line belongs to the nearest line above it with less indentation. */
function contextBoxes(oxel: OxelRow): StoredBox[] {
  const { cluster_id, organization_id, owner_id } = oxelBox(oxel);
  // Stack of possible parents, nearest first. The Oxel's indent of -1 is below any real one, so
  // the stack never runs empty.
  const above: { id: number; indent: number }[] = [{ id: oxel.id, indent: -1 }];
  return oxel.contexts
    .split('\n')
    .filter((line) => line.trim())
    .map((line) => {
      // The name ends at the first colon followed by a space; later ones belong to the
      // description. A line that doesn't fit the pattern throws.
      const [, indent, id, theme, name, descr] = /^( *)(\d+) (\w+) (.+?): (.+)$/.exec(line)!;
      // After indents 6, 8 and 10, a line at 8 drops the last two and lands below the one at 6.
      while (above[0].indent >= indent.length) {
        above.shift();
      }
      const parentid = above[0].id;
      above.unshift({ id: Number(id), indent: indent.length });
      return {
        id: Number(id),
        parentid,
        name,
        descr,
        image: cover(theme, Number(id)),
        icon: icon(theme),
        cluster_id,
        organization_id,
        owner_id,
        space: 0,
        apps: oxel.apps?.[Number(id)],
        courseAdmins: oxel.courseAdmins?.[Number(id)],
      };
    });
}
