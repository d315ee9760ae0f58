import type { Bit } from './basics';
import type { Member } from './people';

/** "0": administrators, "1": members, "2": guests. */
export type GroupCategory = '0' | '1' | '2';

export interface Group {
  id: number;
  name: string;
  descr: string;
  category: GroupCategory;
  active: Bit;
  edit: Bit;
  /** Above 0 if the user belongs to the group. */
  in: number;
  /** The first few members, and the total number. */
  members: { people: Pick<Member, 'idu' | 'uid' | 'name' | 'image'>[]; total: number };
}

/** A group that an item is shared with (`targetin` is 1) or can be shared with. */
export interface SharedGroup {
  id: number;
  name: string;
  targetin: 0 | 1;
}

/** The name of a group that something is shared with: `name` for a message, `groupname` for one of its attachments. */
export interface GroupName {
  name?: string;
  groupname?: string;
}
