import type { Bit } from './basics';

/** Fields of both kinds of boxes: Oxels, which are at the top of the tree, and contexts, which are below them. */
export interface BoxBase {
  id: number;
  name: string;
  descr: string;
  image: string;
  icon?: string;
  edit: Bit;
  cluster_id?: number;
  organization_id?: number;
  isCourseAdmin: boolean;
  extra_apps?: ExtraApp[];
}

/** Customer-specific app that is enabled in a box. `fid` identifies the app, `app_uid` its instance in this box. */
export interface ExtraApp {
  fid: string;
  app_uid: string;
  token: string;
}

/** A single box, with everything that is known about it. */
export interface Box extends BoxBase {
  /** Id of the Oxel that the box belongs to. For an Oxel, its own `id`. */
  place_id: number;
  /** Id of the next box above this one that the reader belongs to. 0 for an Oxel. */
  parentid: number;
  icon: string;
  cluster_id: number;
  place_image: string;
  place_name: string;
  canWrite: boolean;
  organization_title?: string;
  /** `SessionUser.id` of the owner. */
  owner_id: number;
  morvikApp: boolean;
  /** Whether the user may edit the costs of articles here, even without the right to edit the box. */
  canEditApp5: boolean;
  /**
   * Used and allowed bytes and members of the Oxel. Fields ending in `_global` are totals over all Oxels of its owner.
   * `used_space_context` counts only this box and the contexts below it.
   */
  used_space?: number;
  allowed_space?: number;
  used_members?: number;
  allowed_members?: number;
  used_space_global?: number;
  allowed_space_global?: number;
  used_members_global?: number;
  allowed_members_global?: number;
  used_space_context?: number;
  extra_apps: ExtraApp[];
}

export interface OxelRow extends BoxBase {
  placetype: 'place';
  cluster_id: number;
  groupname?: string;
}

export interface ContextRow extends BoxBase {
  placetype: 'context';
  /** Id of the next box above this one that the reader belongs to. */
  parentid: number;
  parentname?: string;
  /** Depth below the Oxel: "1" for its direct children. */
  Level?: string;
  /** Number of levels below this context. */
  depth: number;
}

/** A box on the path from the Oxel down to another box. */
export interface BoxAncestor {
  id: number;
  name: string;
  icon?: string;
  image?: string;
  edit: Bit;
  placetype: 'place' | 'context';
  isCourseAdmin: boolean;
  /** Depth below the Oxel. "0" for the Oxel itself. */
  Level: string;
}
