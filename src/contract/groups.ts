import type { Bit } from './basics';
import type { Member } from './people';

/** Administrators, members, guests. */
export type GroupCategory = '0' | '1' | '2';

export interface Group {
  id: number;
  name: string;
  descr: string;
  category: GroupCategory;
  active: Bit;
  edit: Bit;
  /** Above 0: one belongs to it. */
  in: number;
  /** The first few people, and how many there are. */
  members: { people: Pick<Member, 'idu' | 'uid' | 'name' | 'image'>[]; total: number };
}

/** A group that something is shared with, or could be. */
export interface SharedGroup {
  id: number;
  name: string;
  /** The same text as `name`. */
  groupname: string;
  targetin: 0 | 1;
}
