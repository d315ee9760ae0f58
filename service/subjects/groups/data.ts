import type { GroupCategory } from '../../../src/contract/groups';
import { newId } from '../../data/kept';
import { Rows } from '../../data/rows';
import { firstGroups } from './first-data/groups';

export const ADMINISTRATORS = '0';
export const MEMBERS = '1';
export const GUESTS = '2';

export interface StoredGroup {
  readonly id: number;
  readonly boxId: number;
  readonly name: string;
  readonly descr: string;
  readonly category: GroupCategory;
  readonly active: boolean;
  /** Its people offer courses, in its box and in everything below. */
  readonly looksAfterCourses?: boolean;
  /** Ids of people. */
  readonly members: readonly number[];
}

export const groups = new Rows<StoredGroup>(firstGroups);

/** Of members, where no role is given. */
export function addGroup(
  group: Pick<StoredGroup, 'boxId' | 'name' | 'descr'> & Partial<StoredGroup>,
): StoredGroup {
  const added: StoredGroup = { id: newId(), category: MEMBERS, active: true, members: [], ...group };
  groups.add(added);
  return added;
}

/** Into the groups that `belongs` says yes to, out of those it says no to; without an answer all stays. */
export function regroup(personId: number, belongs: (group: StoredGroup) => boolean | undefined): void {
  groups.changeEach((group) => {
    const wanted = belongs(group) ?? group.members.includes(personId);
    if (wanted === group.members.includes(personId)) {
      return group;
    }
    const others = group.members.filter((member) => member !== personId);
    return { ...group, members: wanted ? [...others, personId] : others };
  });
}
