import type { Bit } from './basics';

/** What an Oxel and a context have in common. */
export interface BoxBase {
  id: number;
  /** The Oxel that the box belongs to. An Oxel's own id. */
  place_id: number;
  name: string;
  descr: string;
  image: string;
  icon: string;
  place_image: string;
  place_name: string;
  edit: Bit;
  canWrite: boolean;
  cluster_id: number;
  organization_id?: number;
  organization_title?: string;
  /** The id of a `SessionUser`. */
  owner_id: number;
  isCourseAdmin: boolean;
  morvikApp: boolean;
  canEditApp5: boolean;
  /** Of the Oxel; the names ending in "_global" tell of everything its owner has. */
  used_space: number;
  allowed_space: number;
  used_members: number;
  allowed_members: number;
  used_space_global: number;
  allowed_space_global: number;
  used_members_global: number;
  allowed_members_global: number;
  used_space_context: number;
  /** Apps of single customers that are switched on here. */
  extra_apps: { fid: string; app_uid: string; token: string }[];
}

export interface Box extends BoxBase {
  /** 0 for an Oxel. */
  parentid: number;
}

/** An Oxel in a list. */
export interface OxelRow extends BoxBase {
  placetype: 'place';
  groupname: string;
  cell_image: string;
}

/** A context in a list. */
export interface ContextRow extends Box {
  placetype: 'context';
  parentname: string;
  /** "1" right below the Oxel. */
  Level: string;
  /** How many levels lie below. */
  depth: number;
}

/** One step of the way from the Oxel down to a box. */
export interface BoxAncestor {
  id: number;
  name: string;
  icon: string;
  image: string;
  edit: Bit;
  placetype: 'place' | 'context';
  isCourseAdmin: boolean;
  /** "0" is the Oxel. */
  Level: string;
}
