import type { Identified } from './merged';

/** A value that the user and somebody else have changed at the same time, in different ways. */
export interface Conflict {
  /** Name of the field. In a field with several texts, the names that lead to the text follow, such as "it", "title". */
  readonly path: readonly string[];
  /** The value that the other person has saved. */
  readonly theirs: unknown;
  /** How values of this field are compared, if not as text. */
  readonly normalize?: Normalize;
}

/** Converts a value before it is compared, such as `plainNumber`, for which "13" and "13,00" are the same. */
export type Normalize = (value: unknown) => unknown;

/** Fields with numbers or days. Their values can come back in another form than they were typed. */
export type Normalizers<Values> = { readonly [Name in keyof Values]?: Normalize };

/** Thrown instead of replacing what somebody else has just changed. The user has to decide whose version stays. */
export class ConflictError extends Error {
  constructor(readonly conflicts: readonly Conflict[]) {
    super('Somebody else has changed the same values');
  }
}

/**
 * Merges the user's changes (from `before` to `after`) into `now`, the latest version from the service. A user who
 * corrects the title doesn't undo another user's changes to the text. Throws `ConflictError` if both have changed the
 * same value. Lists are merged member by member, and records value by value. A field that `now` lacks counts as
 * unchanged.
 *
 * Each of the `units` names fields that only make sense together, such as a start and its end. They are treated as one
 * value. `normalizers` only serve to compare values: what is saved stays as the user has typed it.
 */
export function mergeChanges<Values extends object>(
  before: Values,
  after: Values,
  now: Partial<Values>,
  units: readonly (readonly (keyof Values)[])[] = [],
  normalizers: Normalizers<Values> = {},
): Values {
  const conflicts: Conflict[] = [];
  const latest = withMissing(now, before) as Values;
  const names = Object.keys(after) as (keyof Values & string)[];
  const merged = Object.fromEntries(
    names.map((name) => {
      const unit = units.find((unit) => unit.includes(name));
      if (!unit) {
        return [
          name,
          mergedValue([name], before[name], after[name], latest[name], conflicts, normalizers[name]),
        ];
      }
      const [first, own, theirs] = [before, after, latest].map((values) => unit.map((each) => values[each]));
      const isOwn = !isUnchanged(first, own);
      const isTheirs = (other: unknown[]) =>
        unit.every((each, index) => isSame(theirs[index], other[index], normalizers[each]));
      if (isOwn && !isTheirs(first) && !isTheirs(own)) {
        conflicts.push({ path: [name], theirs: latest[name], normalize: normalizers[name] });
      }
      return [name, (isOwn ? after : latest)[name]];
    }),
  );
  if (conflicts.length > 0) {
    throw new ConflictError(conflicts);
  }
  return merged as Values;
}

/** Adds what a response leaves out, as it was known before. */
function withMissing(now: unknown, before: unknown): unknown {
  if (!isRecord(now) || !isRecord(before)) {
    return now === undefined ? before : now;
  }
  const names = Object.keys({ ...before, ...now });
  return Object.fromEntries(names.map((name) => [name, withMissing(now[name], before[name])]));
}

function mergedValue(
  path: readonly string[],
  before: unknown,
  after: unknown,
  now: unknown,
  conflicts: Conflict[],
  normalize?: Normalize,
): unknown {
  if (isUnchanged(before, after)) {
    return now;
  }
  if (isSame(now, before, normalize) || isSame(now, after, normalize)) {
    return after;
  }
  if (Array.isArray(after) && Array.isArray(now)) {
    return mergeMembers((before ?? []) as Identified[], after, now);
  }
  if (isRecord(after) && isRecord(now)) {
    const names = Object.keys({ ...now, ...after });
    const merge = (name: string) =>
      mergedValue(
        [...path, name],
        isRecord(before) ? before[name] : undefined,
        after[name],
        now[name],
        conflicts,
      );
    return Object.fromEntries(names.map((name) => [name, merge(name)]));
  }
  conflicts.push({ path, theirs: now, normalize });
  return after;
}

/** Merges the user's additions and removals (from `before` to `after`) into `now`, the latest list from the service. */
export function mergeMembers<Member extends Identified | string>(
  before: readonly Member[],
  after: readonly Member[],
  now: readonly Member[],
): Member[] {
  const [idsBefore, idsAfter, idsNow] = [before, after, now].map((list) => new Set(list.map(idOf)));
  return [
    ...now.filter((member) => idsAfter.has(idOf(member)) || !idsBefore.has(idOf(member))),
    ...after.filter((member) => !idsBefore.has(idOf(member)) && !idsNow.has(idOf(member))),
  ];
}

/**
 * Returns the same members as `after`. Those that `before` contains come first, in their old order, so that removing a
 * member and adding it again doesn't count as a change.
 */
export const membersAsBefore = <Member extends Identified>(
  before: readonly Member[],
  after: readonly Member[],
): Member[] => mergeMembers(before, after, before);

/** Fields of `after` that differ from `before`, or `undefined` if none does. */
export function changesIn<Values extends object>(before: Values, after: Values): Partial<Values> | undefined {
  const names = Object.keys(after) as (keyof Values)[];
  const changed = names.filter((name) => !isUnchanged(before[name], after[name]));
  return changed.length > 0
    ? (Object.fromEntries(changed.map((name) => [name, after[name]])) as Partial<Values>)
    : undefined;
}

/**
 * Compares arrays and plain objects by their content. A value that isn't known looks like an empty text in a form, and
 * becomes one if the user types something and deletes it again.
 */
const isUnchanged = (before: unknown, after: unknown): boolean =>
  before === after ||
  (before === undefined && after === '') ||
  ((Array.isArray(before) || isRecord(before)) && JSON.stringify(before) === JSON.stringify(after));

/**
 * Whether two values mean the same to people. The service may trim a text, send a number as text, or leave out what is
 * empty. The order of a list doesn't count.
 */
export function isSame(one: unknown, other: unknown, normalize?: Normalize): boolean {
  if (normalize) {
    return isSame(normalize(one), normalize(other));
  }
  if (Array.isArray(one) || Array.isArray(other)) {
    const [ids, otherIds] = [one, other].map((list) => new Set(((list ?? []) as Identified[]).map(idOf)));
    return ids.size === otherIds.size && [...ids].every((id) => otherIds.has(id));
  }
  if (isRecord(one) || isRecord(other)) {
    const [values, otherValues] = [one, other].map((value) => (isRecord(value) ? value : {}));
    return Object.keys({ ...values, ...otherValues }).every((name) =>
      isSame(values[name], otherValues[name]),
    );
  }
  return writtenText(one) === writtenText(other);
}

/** Whether everything that was written in a form is the same in an existing item, as far as the service tells it. */
export function isAsWritten<Values extends object>(
  item: { readonly [Name in keyof Values]?: unknown },
  written: Values,
  normalizers: Normalizers<Values> = {},
): boolean {
  const names = (Object.keys(written) as (keyof Values)[]).filter((name) => item[name] !== undefined);
  return names.length > 0 && names.every((name) => isToldAs(item[name], written[name], normalizers[name]));
}

function isToldAs(told: unknown, written: unknown, normalize?: Normalize): boolean {
  if (isRecord(told) && isRecord(written)) {
    // The service may add fields of its own.
    return Object.keys(written).every(
      (name) => told[name] === undefined || isToldAs(told[name], written[name]),
    );
  }
  // The service may write codes and addresses in capitals.
  const inLowerCase = (value: unknown) => {
    const plain = normalize ? normalize(value) : value;
    return typeof plain === 'string' ? plain.toLowerCase() : plain;
  };
  // An empty number may come back as 0.
  return isSame(told, written, inLowerCase) || (written === '' && Number(told) === 0);
}

/** Temporary part of a file's URL, which is another one in each response. */
const TOKEN = /^(\S+)\?(t=|X-Amz-)\S+$/;

export const withoutToken = (address: string): string => address.replace(TOKEN, '$1');

/** A text without the differences that saving it can make. */
const writtenText = (text: unknown): string =>
  withoutToken(
    String(text ?? '')
      .replaceAll('\r\n', '\n')
      .trim(),
  );

const idOf = (member: Identified | string): unknown => (typeof member === 'object' ? member.id : member);

const isRecord = (value: unknown): value is Record<string, unknown> => value?.constructor === Object;
