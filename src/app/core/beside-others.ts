import type { Identified } from './merged';

/**
 * Merges the user's changes (from `before` to `after`) into `now`, the latest version from the service. A user who
 * corrects the title doesn't undo another user's changes to the text.
 */
export function besideOthers<Words extends object>(before: Words, after: Words, now: Words): Words {
  const names = Object.keys(after) as (keyof Words)[];
  const words = Object.fromEntries(names.map((name) => [name, now[name]])) as Words;
  return { ...words, ...changesIn(before, after) };
}

/** Merges the user's additions and removals (from `before` to `after`) into `now`, the latest list from the service. */
export function membersBesideOthers<Member extends Identified>(
  before: readonly Member[],
  after: readonly Member[],
  now: readonly Member[],
): Member[] {
  const [idsBefore, idsAfter, idsNow] = [before, after, now].map((list) => new Set(list.map(({ id }) => id)));
  return [
    ...now.filter(({ id }) => idsAfter.has(id) || !idsBefore.has(id)),
    ...after.filter(({ id }) => !idsBefore.has(id) && !idsNow.has(id)),
  ];
}

/**
 * Returns the same members as `after`. Those that `before` contains come first, in their old order, so that removing a
 * member and adding it again doesn't count as a change.
 */
export const membersAsBefore = <Member extends Identified>(
  before: readonly Member[],
  after: readonly Member[],
): Member[] => membersBesideOthers(before, after, before);

/** Fields of `after` that differ from `before`, or `undefined` if none does. */
export function changesIn<Words extends object>(before: Words, after: Words): Partial<Words> | undefined {
  const names = Object.keys(after) as (keyof Words)[];
  const changed = names.filter((name) => !isSame(after[name], before[name]));
  return changed.length > 0
    ? (Object.fromEntries(changed.map((name) => [name, after[name]])) as Partial<Words>)
    : undefined;
}

/** Compares arrays and plain objects by their content. */
const isSame = (one: unknown, other: unknown): boolean =>
  one === other ||
  ((Array.isArray(one) || one?.constructor === Object) && JSON.stringify(one) === JSON.stringify(other));
