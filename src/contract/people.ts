import type { Bit } from './basics';

export interface Member {
  /** The id of a `SessionUser`. */
  idu: number;
  uid: string;
  name: string;
  surname: string;
  email: string;
  image: string;
  edit: Bit;
  active: Bit;
}

/** Who somebody is, by the uid. */
export interface PersonRecord {
  firstname: string;
  lastname: string;
  email: string;
  image: string;
  uid: string;
}

/** An Oxel that the reader shares with a person. */
export interface SharedOxel {
  id: number;
  name: string;
  icon: string;
  image: string;
  /** How they present themselves there, if at all. */
  bio?: Pick<OxelBio, 'user_oxel_title'>;
}

/** What anybody may read about a person. */
export interface PublicProfile {
  bio: string;
  work_place: string;
  work_position: string;
  work_location: string;
  facebook?: string;
  twitter?: string;
  linkedIn?: string;
}

/** How people present themselves in one Oxel. */
export interface OxelBio {
  bio: string;
  user_oxel_title: string;
}
