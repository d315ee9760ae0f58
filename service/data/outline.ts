/*
 * Turns one Oxel row into stored boxes and their groups. The Oxel itself becomes the first box,
 * and its indented outline of contexts supplies the others, each linked to its parent by id. The
 * groups are then made for those same boxes, one call of newGroups for each.
 */
import { cover, icon } from '../pictures/addresses';
import type { StoredBox, StoredGroup } from './model';
import { newGroups } from './new-groups';
import type { OxelRow } from './oxels';

const MEGABYTE = 1024 ** 2;

export const boxesOf = (oxel: OxelRow): StoredBox[] => [oxelBox(oxel), ...contextBoxes(oxel)];

export function groupsOf(oxel: OxelRow): StoredGroup[] {
  const { owner, administrators = [], members, guests, closed = [] } = oxel;
  return boxesOf(oxel).flatMap(({ id }) => {
    // The first closed entry that names this box replaces the members and leaves out the guests.
    // Owner and administrators stay.
    const only = closed.find(({ contexts }) => contexts.includes(id));
    return newGroups(id, {
      administrators: [owner, ...administrators],
      ...(only ? { members: only.members } : { members, guests }),
    });
  });
}

function oxelBox({ id, name, descr, theme, cluster, organization, owner, megabytes }: OxelRow): StoredBox {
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
  };
}

/** Reads the outline: a line belongs to the nearest line above that is indented less. */
function contextBoxes(oxel: OxelRow): StoredBox[] {
  // The chain of open ancestors, nearest first. The Oxel's indent of -1 is less than that of any
  // line, so the loop below never empties the chain.
  const above: { id: number; indent: number }[] = [{ id: oxel.id, indent: -1 }];
  return oxel.contexts
    .split('\n')
    .filter((line) => line.trim())
    .map((line) => {
      // The name ends at the first colon followed by a space, so the description may contain more
      // of them. A line that does not match throws here.
      const [, indent, id, theme, name, descr] = /^( *)(\d+) (\w+) (.+?): (.+)$/.exec(line)!;
      // With indents 0, 2, 0, the third line drops both earlier ones and lands under the Oxel.
      while (above[0].indent >= indent.length) {
        above.shift();
      }
      const parentid = above[0].id;
      above.unshift({ id: Number(id), indent: indent.length });
      return {
        ...oxelBox(oxel),
        id: Number(id),
        parentid,
        name,
        descr,
        image: cover(theme, Number(id)),
        icon: icon(theme),
        space: 0,
      };
    });
}
