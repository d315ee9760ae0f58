import type { Bit } from './basics';

/** A person in a list. Which of the optional fields there are depends on the list. */
export interface Member {
  /** `SessionUser.id` of the member. */
  idu: number;
  uid?: string;
  name: string;
  surname?: string;
  email?: string;
  image: string;
  edit?: Bit;
  active?: Bit;
}

/** Name, e-mail and picture of a user, found by `uid`. */
export interface PersonRecord {
  firstname: string;
  lastname: string;
  email: string;
  image: string;
  uid: string;
}

/** An Oxel that both the reader and another user belong to. */
export interface SharedOxel {
  id: number;
  name: string;
  icon?: string;
  /** How the other user introduces themselves in this Oxel. Absent if they don't. */
  bio?: Pick<OxelBio, 'user_oxel_title'>;
}

/** Profile that every user may read. */
export interface PublicProfile {
  bio: string;
  work_place: string;
  work_position: string;
  work_location: string;
  facebook?: string;
  twitter?: string;
  linkedIn?: string;
}

/** How a user introduces themselves in one Oxel. */
export interface OxelBio {
  bio: string;
  user_oxel_title: string;
}
