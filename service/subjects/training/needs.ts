import type { Mansione } from '../../../src/contract/training';
import { derived } from '../../data/derived';
import { groupedBy } from '../../data/grouped-by';
import { editableDocType, isIn } from './asked-certificate';
import { idsIn } from './asked-ids';
import { StoredAttribute, StoredCategory, StoredNeed, attributes, needs } from './data';
import { docTypeWith, namedDocType } from './records';

type Needs = Required<Pick<Mansione, 'courses' | 'exclude_courses'>>;

export const needsByRole = derived([needs], () => groupedBy(needs.all, ({ roleId }) => roleId));

/**
 * Returns the doc types that a role or an attribute requires or exempts from, as far as they belong to the `offered`
 * categories.
 */
export function needsRecord(roleId: number, offered: readonly StoredCategory[]): Needs {
  const known = (needsByRole().get(roleId) ?? []).filter((need) => isAbout(offered, need));
  const named = (isWanted: (need: StoredNeed) => boolean) =>
    known.filter(isWanted).map(({ docTypeId }) => namedDocType(docTypeId));
  return { courses: named(({ isExempt }) => !isExempt), exclude_courses: named(({ isExempt }) => isExempt) };
}

/** Reads the required and exempted doc types from a request. Those outside of the `offered` categories are refused. */
export const givenNeeds = (
  offered: readonly StoredCategory[],
  { courses, exclude_courses }: Record<string, unknown>,
): Omit<StoredNeed, 'roleId'>[] => {
  const needsFrom = (given: unknown, isExempt: boolean) =>
    idsIn(given).map((id) => ({ docTypeId: editableDocType(offered, id).id, isExempt }));
  return [...needsFrom(courses, false), ...needsFrom(exclude_courses, true)];
};

/** Replaces the needs of a role or an attribute, but only those in the `offered` categories. */
export function replaceNeeds(
  roleId: number,
  offered: readonly StoredCategory[],
  given: readonly Omit<StoredNeed, 'roleId'>[],
): void {
  needs.remove((need) => need.roleId === roleId && isAbout(offered, need));
  needs.add(...given.map((need) => ({ roleId, ...need })));
}

const isAbout = (offered: readonly StoredCategory[], { docTypeId }: StoredNeed): boolean =>
  isIn(offered, docTypeWith(docTypeId)!);

export const attributesIn = (offered: readonly StoredCategory[]): StoredAttribute[] =>
  attributes.all.filter(({ categoryId }) => offered.some(({ id }) => id === categoryId));
