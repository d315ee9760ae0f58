/*
 * Adds up the space and people of boxes and sets them beside the limits of the plan. For a person,
 * the sum runs over all Oxels they own, so the limit applies to these together.
 */
import type { QuotaResources } from '../../src/contract/records';
import { groupsOf, peopleIn } from './membership';
import type { StoredBox } from './model';
import { everythingBelow, oxels } from './tree';

const GIGABYTE = 1024 ** 3;

/** The same plan for everybody. */
const PLAN = {
  allowed_space: 5 * GIGABYTE,
  allowed_members: 100,
  allowed_space_place: 5 * GIGABYTE,
  allowed_members_place: 50,
};

/** What the boxes hold, with all below them. */
export function resources(boxes: readonly StoredBox[]): QuotaResources {
  // No box passed in may lie below another one, or its space is counted twice. Oxels meet this, as
  // they have no parent.
  const held = boxes.flatMap((box) => [box, ...everythingBelow(box.id)]);
  const used_space = held.reduce((sum, { space }) => sum + space, 0);
  const used_members = peopleIn(held.flatMap(({ id }) => groupsOf(id))).length;
  return { quota: { used_space, used_members, ...PLAN } };
}

export const oxelsOwnedBy = (personId: number): StoredBox[] =>
  oxels().filter(({ owner_id }) => owner_id === personId);

export function hasSpaceLeft(personId: number): boolean {
  const { quota } = resources(oxelsOwnedBy(personId));
  // Exactly 5 GB used already counts as full.
  return quota.used_space < quota.allowed_space;
}
