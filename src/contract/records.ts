/**
 * Records as the service sends them. Types only: the client and the local service both read them here,
 * so that neither can drift from the other unseen.
 */

export type Language = 'it' | 'en';

/** Yes and no as the service writes them. */
export type Bit = '0' | '1';

export interface Cluster {
  id: number;
  shortname: string;
  title: string;
  image: string;
}

export interface Organization {
  id: number;
  /** The unique user name of the organization; what people read is its title. */
  name: string;
  title: string;
  billing_email: string;
  cluster: string;
}

export interface SessionUser {
  id: number;
  uid: string;
  name: string;
  surname: string;
  email: string;
  image: string;
  /** The first entry is a signed token whose payload tells in `exp` when the session ends. */
  authToken: string[];
  language: { value: Language };
  user_channel: string;
  /** Introductions already seen, `show_intro_vn_oxel: "0"` for example. */
  metadata: Record<string, string>;
  defaultCluster: { shortname: string };
  /** "NO": the session is bound to the one cluster that `cluster` tells. */
  withCluster: 'NO' | 'YES';
  cluster?: Cluster;
  is_first_time_login: boolean;
  isAdmin: boolean;
  /** Present while the user has not yet answered the changed privacy policy. */
  show_consent_info?: { value: number };
  intercom_id?: string;
  intercom_metadata?: { key: string; value: string }[];
}

/** Bytes and people: what is used, and what the plans allow. */
export interface QuotaResources {
  quota: {
    used_space: number;
    allowed_space: number;
    used_members: number;
    allowed_members: number;
    allowed_space_place: number;
    allowed_members_place: number;
  };
}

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

export interface ReceivedInvitation {
  id: number;
  from_name: string;
  from_img: string;
  group_name: string;
  place_name: string;
  place_img: string;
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

/** How a person presents himself in one Oxel. */
export interface OxelBio {
  bio: string;
  user_oxel_title: string;
}

/** A group that something is shared with, or could be. */
export interface SharedGroup {
  id: number;
  name: string;
  /** The same text as `name`. */
  groupname: string;
  targetin: 0 | 1;
}

/** Points in time are texts such as "2026-03-09 14:30:00", the wall clock of the service's zone. */
export interface Message {
  id: string;
  content: string;
  date: string;
  author: string;
  /** The id of a `SessionUser`. */
  author_id: number;
  authoruid: string;
  authorimage: string;
  /** The box that it was written in, and its Oxel. */
  objid: number;
  objname: string;
  contexticon: string;
  placeid: number;
  placename: string;
  placeicon: string;
  /** "1": the reader may delete it. */
  delperm: Bit;
  /** Present when the reader may know who has seen it. */
  seen_permission?: 1;
  message_seen: 0 | 1;
  extratype: '' | 'media' | 'files' | 'blogging' | 'task' | 'planner';
  attachments: Attachment[];
  /** On the last row of a list when older ones exist. */
  nextpage?: true;
}

export interface Reply {
  id: string;
  /** The id of the answered message. */
  replyto: string;
  content: string;
  date: string;
  author: string;
  author_id: number;
  authoruid: string;
  authorimage: string;
}

/** Who has seen a message. */
export interface SeenByRecord {
  total: number;
  users: Pick<SessionUser, 'image' | 'name' | 'surname'>[];
}

/** What the live channel tells a user, in ids alone: whoever shows it fetches it. */
export type AppEvent =
  | {
      event_type: 'new-message';
      /** Its author. */
      user_id: number;
      /** The box that it was written in, and all above it up to the Oxel. */
      upper_contexts: string[];
    }
  | {
      event_type: 'reply-message';
      /** Who replied. */
      user_id: number;
      /** The answered message. */
      message_id: string;
    }
  | { event_type: 'invitation' };

/** What comes with a message, told apart by `type`. */
export type Attachment =
  | ImageAttachment
  | { type: 'video-file'; id: number; title: string; link: string }
  | { type: 'youtube' | 'vimeo'; id: number; link: string; res_link: string }
  | { type: 'weblink'; link: string; filename: string }
  | { type: 'blogging'; id: number; title: string; content: string }
  | {
      type: 'internal' | 'dropbox' | 'googledrive' | 'onedrive';
      id: number;
      filename: string;
      link?: string;
    }
  | {
      type: 'power-bi';
      id: number;
      title: string;
      pbi: { embed_url: string; report_id: string; token: string };
    }
  | { type: 'planner'; id: number; title: string; descr: string; start: string; end: string }
  | TaskAttachment;

export interface ImageAttachment {
  type: 'image' | 'private-image' | 'dropbox-image' | 'onedrive-image' | 'googledrive-image';
  id: number;
  res_link: string;
  image_res: string;
  thumbnail: string;
  link?: string;
}

export interface TaskAttachment {
  type: 'task';
  id: number;
  title: string;
  link: '';
  start: string;
  deadline: string;
  end: string;
  done: Bit;
  assigned_to_name: string;
  responsible_name: string;
  doneby_name: string;
  task_type: 'tasks' | 'homework';
  /** How far the reader's own answer is. */
  task_homework_status: '' | 'SUBMITTED' | 'CHECKED';
  /** 1: the reader is its teacher. */
  is_admin_author: 0 | 1;
  /** Files came with it. */
  task_attachment: boolean;
}

/** A document, a link or a report in the list of a box's files. */
export interface DocItem {
  id: number;
  objid: number;
  objname: string;
  objtype: 'place' | 'context';
  title: string;
  /** Its description. */
  text: string;
  /** The address that it opens from. */
  content: string;
  filename: string;
  /** Without the dot; '' for what is no uploaded file. */
  extension: string;
  type: 'internal' | 'dropbox' | 'googledrive' | 'onedrive' | 'weblink' | 'power-bi';
  date: string;
  author: string;
  author_image: string;
  /** "1": the reader may edit and delete it. */
  edit: Bit;
}
