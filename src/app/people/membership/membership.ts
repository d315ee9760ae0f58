import type { Member } from '../../../contract/people';
import { fullName } from '../../core/full-name';
import type { ListQuery } from '../../core/paged-list';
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

/** One side of who belongs to which group: the groups of a person, or the people of a group. */
export interface Membership {
  /** Tells it from others. */
  readonly key: string;
  readonly heading: string;
  readonly name: string;
  /** Of the field that searches the list. */
  readonly placeholder: string;
  /** Why nobody may be left in it, if that is so. */
  readonly needsOne?: string;
  /** All that there is to choose from. */
  list(query: ListQuery): Promise<{ data: readonly Choice[]; total: number }>;
  present(): Promise<readonly Choice[]>;
  /** `lost`: those that it had until now. Hands back `false` when the user thought better of it. */
  save(ids: readonly number[], lost: readonly Choice[]): Promise<unknown>;
}
