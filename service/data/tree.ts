/*
 * Walks the boxes up and down by their parent ids. Each call searches the current data again, so
 * changes show at once, and the recursion relies on no box lying below itself.
 */
import { data } from './current';
import type { StoredBox } from './model';

export const childrenOf = (id: number): StoredBox[] => data.boxes.filter(({ parentid }) => parentid === id);

/**
 * Leaves out the box itself, and lists each child directly before its own descendants.
 */
export const everythingBelow = (id: number): StoredBox[] =>
  childrenOf(id).flatMap((child) => [child, ...everythingBelow(child.id)]);

/** From the Oxel down to the box itself. */
export function pathTo(box: StoredBox): StoredBox[] {
  // An Oxel has parent id 0, which finds no box and so ends the path.
  const parent = data.boxes.find(({ id }) => id === box.parentid);
  return parent ? [...pathTo(parent), box] : [box];
}

export const oxelOf = (box: StoredBox): StoredBox => pathTo(box)[0];

/** How many levels lie below. */
export const depthOf = (box: StoredBox): number =>
  Math.max(0, ...childrenOf(box.id).map((child) => 1 + depthOf(child)));

export const oxels = (): StoredBox[] => childrenOf(0);
