import { derived } from '../../data/derived';
import { groupedBy } from '../../data/grouped-by';
import { StoredBox, boxes } from './data';

const byId = derived([boxes], () => new Map(boxes.all.map((box) => [box.id, box])));
const byParent = derived([boxes], () => groupedBy(boxes.all, ({ parentid }) => parentid));

export const boxWithId = (id: number): StoredBox | undefined => byId().get(id);

export const childrenOf = (id: number): readonly StoredBox[] => byParent().get(id) ?? [];

export const everythingBelow = (id: number): StoredBox[] =>
  childrenOf(id).flatMap((child) => [child, ...everythingBelow(child.id)]);

/** Ids of the box and of all contexts below it. */
export const idsFrom = (box: StoredBox): Set<number> =>
  new Set([box, ...everythingBelow(box.id)].map(({ id }) => id));

/** All boxes from the Oxel down to the given box. */
export function pathTo(box: StoredBox): StoredBox[] {
  const parent = boxWithId(box.parentid);
  return parent ? [...pathTo(parent), box] : [box];
}

export const oxelOf = (box: StoredBox): StoredBox => pathTo(box)[0];

/** Number of context levels below the box. */
export const depthOf = (box: StoredBox): number =>
  Math.max(0, ...childrenOf(box.id).map((child) => 1 + depthOf(child)));

export const oxels = (): readonly StoredBox[] => childrenOf(0);
