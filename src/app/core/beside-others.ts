import type { Identified } from './merged';

/**
 * What is to be saved of something that others may have changed since it was read: whoever corrects a title must not
 * bring back the text that somebody else has rewritten meanwhile.
 */
export function besideOthers<Words extends object>(before: Words, after: Words, now: Words): Words {
  const names = Object.keys(after) as (keyof Words)[];
  const words = Object.fromEntries(names.map((name) => [name, now[name]])) as Words;
  return { ...words, ...changesIn(before, after) };
}

/** The same for a list whose members come and go: what was added and taken out here, in the list as others have left it. */
export function membersBesideOthers<Member extends Identified>(
  before: readonly Member[],
  after: readonly Member[],
  now: readonly Member[],
): Member[] {
  const [were, are, stand] = [before, after, now].map((list) => new Set(list.map(({ id }) => String(id))));
  return [
    ...now.filter(({ id }) => are.has(String(id)) || !were.has(String(id))),
    ...after.filter(({ id }) => !were.has(String(id)) && !stand.has(String(id))),
  ];
}

/** What was chosen anew, as it was and where it stood: whoever takes one out and in again has changed nothing. */
export const membersAsBefore = <Member extends Identified>(
  before: readonly Member[],
  after: readonly Member[],
): Member[] => membersBesideOthers(before, after, before);

/** What somebody has written anew, if anything. */
export function changesIn<Words extends object>(before: Words, after: Words): Partial<Words> | undefined {
  const names = Object.keys(after) as (keyof Words)[];
  const changed = names.filter((name) => !isSame(after[name], before[name]));
  return changed.length > 0
    ? (Object.fromEntries(changed.map((name) => [name, after[name]])) as Partial<Words>)
    : undefined;
}

/** Lists and plain records are the same when they hold the same. */
const isSame = (one: unknown, other: unknown): boolean =>
  one === other ||
  ((Array.isArray(one) || one?.constructor === Object) && JSON.stringify(one) === JSON.stringify(other));
