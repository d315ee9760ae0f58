import type { QuotaResources } from '../../../src/contract/plans';
import { derived } from '../../data/derived';
import { items } from '../content/data';
import { uploadedBytes } from '../content/shared-files';
import { GUESTS, groups } from '../groups/data';
import { groupsOf } from '../groups/membership';
import type { Person } from '../people/data';
import { StoredBox, boxes } from './data';
import { everythingBelow, oxelOf, oxels } from './tree';

const GIGABYTE = 1024 ** 3;

/**
 * Limits of the standard plan: for all Oxels of an owner together, and for each single Oxel (`..._place`).
 * Organizations choose their own plans.
 */
const PLAN = {
  allowed_space: 20 * GIGABYTE,
  allowed_members: 100,
  allowed_space_place: 5 * GIGABYTE,
  allowed_members_place: 50,
};

interface Usage {
  space: number;
  /** Ids of the people who count towards the limits of the plan. Guests don't. */
  people: ReadonlySet<number>;
}

/** Results of `usageOf` by box id. Cached, because each row of a list needs those of all Oxels that the owner has. */
const usages = derived([boxes, groups, items], () => new Map<number, Usage>());

/** Returns the used space and the people of a box, including all contexts below it. */
function usageOf(box: StoredBox): Usage {
  const known = usages().get(box.id);
  if (known) {
    return known;
  }
  const branch = [box, ...everythingBelow(box.id)];
  const usage = {
    space: branch.reduce((total, { id, space }) => total + space + (uploadedBytes().get(id) ?? 0), 0),
    people: new Set(
      branch
        .flatMap(({ id }) => groupsOf(id))
        .filter(({ category }) => category !== GUESTS)
        .flatMap(({ members }) => members),
    ),
  };
  usages().set(box.id, usage);
  return usage;
}

export function resources(
  boxes: readonly StoredBox[],
  plan = PLAN,
): { quota: Required<QuotaResources['quota']> } {
  const boxUsages = boxes.map(usageOf);
  const used_space = boxUsages.reduce((total, { space }) => total + space, 0);
  const people = new Set(boxUsages.flatMap((usage) => [...usage.people]));
  // A single Oxel may allow more people than the standard plan allows for all Oxels together.
  const allowed_members = Math.max(plan.allowed_members, ...boxes.map(placesFor));
  return { quota: { ...plan, used_space, used_members: people.size, allowed_members } };
}

export const oxelsOwnedBy = (personId: number): StoredBox[] =>
  oxels().filter(({ owner_id }) => owner_id === personId);

/** Whether the plan of this person has room for so many more bytes. */
export function ownerHasSpace(personId: number, bytes = 1): boolean {
  const { quota } = resources(oxelsOwnedBy(personId));
  return quota.used_space + bytes <= quota.allowed_space;
}

/** Whether the bytes fit into both the limit of the box's Oxel and the plan of its owner. */
export function hasSpace(box: StoredBox, bytes = 1): boolean {
  const { quota } = resources([oxelOf(box)]);
  return quota.used_space + bytes <= quota.allowed_space_place && ownerHasSpace(box.owner_id, bytes);
}

export const placesFor = ({ seats = PLAN.allowed_members_place }: StoredBox): number => seats;

/** Whether the people fit into the limits of the Oxel and of its owner. People without an account are `undefined`. */
export function hasPlacesFor(people: readonly (Person | undefined)[], oxel: StoredBox): boolean {
  const owned = oxelsOwnedBy(oxel.owner_id);
  const isEnough = (boxes: readonly StoredBox[], allowed: number) => {
    const taken = new Set(boxes.flatMap((box) => [...usageOf(box).people]));
    const further = people.filter((person) => !person || !taken.has(person.id));
    return further.length === 0 || taken.size + further.length <= allowed;
  };
  return isEnough([oxel], placesFor(oxel)) && isEnough(owned, resources(owned).quota.allowed_members);
}
