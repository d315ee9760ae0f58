import type { Group } from '../../../contract/groups';
import type { Member } from '../../../contract/people';
import { fullName } from '../../core/full-name';
import type { ListQuery } from '../../core/paged-list';
import type { TextKey } from '../../startup/translations';
import type { Choice } from '../../ui/lists/choice';

export const asChoice = ({
  idu,
  image,
  ...person
}: Pick<Member, 'idu' | 'name' | 'surname'> & Partial<Member>): Choice => ({
  id: idu,
  name: fullName(person),
  image: image ?? '',
});

/** What the membership dialog edits: the groups of a person, or the people in a group. */
export interface Membership {
  /** Identifies the form, so that unsaved changes can be restored. */
  readonly key: string;
  readonly heading: string;
  readonly name: string;
  readonly contextId: number;
  /** Id of the group whose people are selected. Absent if the groups of a person are selected. */
  readonly group?: Group['id'];
  /** Placeholder of the search field. */
  readonly placeholder: string;
  /** Error message for saving while nothing is selected. `undefined` if that is allowed. */
  readonly needsOne?: string;
  /** Loads a page of everything that can be selected. */
  list(query: ListQuery): Promise<{ data: readonly Choice[]; total?: number }>;
  /** Loads the groups or people that are selected at present. */
  present(): Promise<readonly Choice[]>;
  /**
   * Returns which of these were deleted, or removed from the box. Saving a person who has left would bring them back, and the
   * service ignores deleted groups.
   */
  findMissing(ids: readonly number[]): Promise<readonly number[]>;
  /** Texts that tell about one that is missing, or about several. Their names follow. */
  readonly missing: readonly [TextKey, TextKey];
  /** Saves the new selection. */
  save(ids: readonly number[]): Promise<unknown>;
}
