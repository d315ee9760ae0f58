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
  /** Members of this group manage the courses of its box and of all contexts below. */
  readonly looksAfterCourses?: boolean;
  /** Id of the person who has created the group, and may therefore change it. */
  readonly creator_id?: number;
  /** Ids of people. */
  readonly members: readonly number[];
}

export const groups = new Rows<StoredGroup>(firstGroups);

/** People who belong to a box although they have lost their last group there. */
export const ungrouped = new Rows<{ readonly boxId: number; readonly personId: number }>(() => []);

/** Creates a group. Without a `category`, the people in it have the role of members. */
export function addGroup(
  group: Pick<StoredGroup, 'boxId' | 'name' | 'descr'> & Partial<StoredGroup>,
): StoredGroup {
  const added: StoredGroup = { id: newId(), category: MEMBERS, active: true, members: [], ...group };
  groups.add(added);
  return added;
}

/**
 * Updates the groups of a person. `belongs` returns whether the person should be in a group, or `undefined` for no
 * change.
 */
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
