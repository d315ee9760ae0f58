import type { Identified } from './merged';

/** Names of the fields in which people write long texts. */
const LONG_TEXTS: readonly PropertyKey[] = [
  'bio',
  'comment',
  'content',
  'descr',
  'description',
  'ingredients',
  'note',
  'reference',
  'summary',
  'technical_features',
];

/**
 * Thrown instead of replacing a long text that another user has changed at the same time. The user has to decide which
 * version stays.
 */
export class Rewritten extends Error {
  constructor(
    /** The texts of the other user. */
    readonly texts: readonly string[],
    /** The fields that contain them. If the user saves again, these are the fields to start from. */
    readonly fields: object,
  ) {
    super('Another user has changed the same text');
  }
}

/**
 * Merges the user's changes (from `before` to `after`) into `now`, the latest version from the service. A user who
 * corrects the title doesn't undo another user's changes to the text. Throws `Rewritten` if both have changed the same
 * long text.
 */
export function besideOthers<Words extends object>(before: Words, after: Words, now: Words): Words {
  checkLongTexts(before, after, now);
  const names = Object.keys(after) as (keyof Words)[];
  const words = Object.fromEntries(names.map((name) => [name, now[name]])) as Words;
  return { ...words, ...changesIn(before, after) };
}

/** Throws `Rewritten` if the user and somebody else have changed the same long text in different ways. */
export function checkLongTexts<Words extends object>(before: Words, after: Words, now: Words): void {
  const names = (Object.keys(after) as (keyof Words)[]).filter(
    (name) =>
      LONG_TEXTS.includes(name) &&
      new Set([before, after, now].map((words) => writtenText(words[name]))).size === 3,
  );
  if (names.length > 0) {
    throw new Rewritten(
      names.map((name) => String(now[name] ?? '')),
      Object.fromEntries(names.map((name) => [name, now[name]])),
    );
  }
}

/** A text without the differences that saving it can make. */
export const writtenText = (text: unknown): string =>
  String(text ?? '')
    .replaceAll('\r\n', '\n')
    .trim();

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
