import type { ImageAttachment } from '../../src/contract/attachments';
import type { Language } from '../../src/contract/basics';
import type { ReportApp } from '../../src/contract/files';
import type { GroupCategory } from '../../src/contract/groups';
import type { ImportedInvitation } from '../../src/contract/invitations';
import type { OxelBio, PublicProfile } from '../../src/contract/people';
import type { AnswerStatus, TaskTemplate } from '../../src/contract/tasks';
import type { Cluster, Organization } from '../../src/contract/tenant';
import type { Refusal } from '../refusal';

/** What the service knows. The records it sends are made of this, for the person who asks. */
export interface Data {
  clusters: Cluster[];
  organizations: StoredOrganization[];
  people: Person[];
  /** Oxels and contexts. Oxels stand in the order that their people have saved. */
  boxes: readonly StoredBox[];
  groups: readonly StoredGroup[];
  /** Newest first. */
  messages: readonly StoredMessage[];
  items: readonly StoredItem[];
  taskTemplates: readonly StoredTaskTemplate[];
  bios: readonly StoredBio[];
  /** Those that nobody has answered yet. */
  invitations: readonly StoredInvitation[];
  importFiles: readonly ImportFile[];
  serviceProviders: readonly StoredProvider[];
  orders: readonly StoredOrder[];
  /** Who asked last for a new password. */
  passwordResetFor: string;
  /** By their address. */
  uploadedPictures: Map<string, File>;
  /** The upload storage: objects by key, and uploads in parts by their id. */
  storedObjects: Map<string, StoredObject>;
  partedUploads: Map<string, PartedUpload>;
  /** Of what was created since the start. */
  lastId: number;
}

/** Its bytes are never copied: whoever takes them over, or puts parts together, refers to them. */
export interface StoredObject {
  content: Blob;
  tag: string;
  encoding?: string;
}

export interface PartedUpload {
  key: string;
  type: string;
  encoding?: string;
  parts: Map<number, StoredObject>;
  /** Tag of the object that the parts have become. */
  completed?: string;
}

export interface Person {
  id: number;
  uid: string;
  name: string;
  surname: string;
  email: string;
  password: string;
  image: string;
  language: Language;
  /** False until the address in the verification mail was opened. */
  verified: boolean;
  profile: PublicProfile;
  /** Short name of the one cluster that this account is bound to. */
  cluster?: string;
  isAdmin?: boolean;
  firstVisit?: boolean;
  asksConsent?: boolean;
  reportApps?: readonly ReportApp[];
  /** Told at the start, for those who try the client. */
  demo?: string;
}

export interface StoredOrganization extends Organization {
  /** Ids of those who act for it. */
  people: number[];
}

/** Ids grow with time: the higher one was created later. */
export interface StoredBox {
  readonly id: number;
  /** 0 for an Oxel. */
  readonly parentid: number;
  readonly name: string;
  readonly descr: string;
  readonly image: string;
  readonly icon: string;
  readonly cluster_id: number;
  readonly organization_id?: number;
  readonly owner_id: number;
  /** Bytes of what was shared right here. */
  readonly space: number;
  /** Of an Oxel whose plan has room for fewer people than usual, or for more. */
  readonly seats?: number;
  /** Ids of the customer apps that are switched on here. */
  readonly apps?: readonly string[];
  /** Ids of people who look after the courses here, whatever else they may do. */
  readonly courseAdmins?: readonly number[];
}

export interface StoredGroup {
  readonly id: number;
  readonly boxId: number;
  readonly name: string;
  readonly descr: string;
  readonly category: GroupCategory;
  readonly active: boolean;
  /** Ids of people. */
  readonly members: readonly number[];
}

export const ADMINISTRATORS = '0';
export const MEMBERS = '1';
export const GUESTS = '2';

/** Ids grow with time, and no reply has the id of a message: some requests name either. */
export interface StoredMessage {
  readonly id: number;
  readonly boxId: number;
  readonly authorId: number;
  readonly date: string;
  readonly content: string;
  /** Whom it was sent to. */
  readonly groupIds: readonly number[];
  /** Ids of people. */
  readonly seenBy: readonly number[];
  /** Newest first. */
  readonly replies: readonly StoredReply[];
}

export type StoredReply = Pick<StoredMessage, 'id' | 'authorId' | 'date' | 'content'>;

/** What came with a message. Box, author and date are those of the message. */
export type StoredItem = ItemContent & {
  readonly id: number;
  readonly messageId: number;
  /** Absent as long as it is seen by those that the message went to. */
  readonly groupIds?: readonly number[];
};

interface AnyItem {
  readonly upload?: File;
  /** Not everything is given one when it is sent. */
  title?: string;
  description?: string;
}

/** `address` is where a picture or a film is shown from, here or elsewhere. */
export type ItemContent = AnyItem &
  (
    | { type: ImageAttachment['type']; title: string; address: string; link?: string }
    | { type: 'video-file'; title: string; address: string }
    /** `still` is the picture that stands for the film. Not every one has it. */
    | { type: 'youtube' | 'vimeo'; address: string; still: string }
    /** `preview` is an address that opens without a session, for viewers that lie elsewhere. '' for want of one. */
    | { type: 'internal'; filename: string; preview: string; source?: string }
    | { type: 'dropbox' | 'googledrive' | 'onedrive'; filename: string; link: string }
    | { type: 'weblink'; filename: string; link: string }
    | { type: 'power-bi'; title: string; reportId: string; link: string }
    | { type: 'blogging'; title: string; content: string }
    | { type: 'planner'; title: string; descr: string; start: string; end: string }
    | StoredTask
  );

export interface StoredTask {
  type: 'task';
  title: string;
  text: string;
  start: string;
  end: string;
  files: readonly StoredDocument[];
  /** Ids of people. */
  assignedTo?: number;
  responsible?: number;
  doneBy?: number;
  homework?: Homework;
}

/** Without an upload it belongs to the first data, and is drawn when somebody opens it. */
export interface StoredDocument {
  readonly id: number;
  readonly filename: string;
  /** What the first data calls it, whatever people call it later. */
  readonly source?: string;
  readonly upload?: File;
}

/** Set by the author of the message, and answered by everybody else in the group. */
export interface Homework {
  groupId: number;
  /** Newest first. */
  answers: readonly StoredAnswer[];
}

export interface StoredAnswer extends StoredDocument {
  readonly studentId: number;
  readonly date: string;
  readonly status: AnswerStatus;
  readonly comment: string;
}

/** What its author has planned. */
export type StoredTaskTemplate = Pick<
  TaskTemplate,
  | 'id'
  | 'name'
  | 'title'
  | 'content'
  | 'assigned_to'
  | 'responsible'
  | 'repeats'
  | 'repeat_every'
  | 'start_on'
  | 'task_start_day'
  | 'task_start_hour'
  | 'task_end_day'
  | 'task_end_hour'
  | 'timezone'
  | 'last_run'
> & {
  readonly boxId: number;
  readonly authorId: number;
  readonly groupIds: readonly number[];
};

/** How people present themselves in one Oxel. */
export interface StoredBio extends OxelBio {
  oxelId: number;
  uid: string;
}

/** Sent to an address: whoever has no account yet finds it waiting after signing up. */
export interface StoredInvitation extends Addressee {
  readonly id: number;
  readonly fromId: number;
  readonly boxId: number;
  /** The groups that one joins by accepting. */
  readonly groupIds: readonly number[];
  /** In the link of its mail. Absent: the address is the key. */
  readonly key?: string;
}

export interface Addressee {
  readonly email: string;
  /** As the inviting person calls somebody who has no account. */
  readonly name: string;
}

/** A sheet of people to be invited into a box, and what became of them. */
export interface ImportFile {
  readonly name: string;
  readonly boxId: number;
  readonly rows: readonly ImportedInvitation[];
  /** Absent until it has been sent. */
  readonly outcomes?: readonly ImportOutcome[];
}

export interface ImportOutcome extends Pick<ImportedInvitation, 'username' | 'email'> {
  /** Why nothing was sent. */
  readonly refusal?: Refusal;
}

/** Sells what can be ordered in a box. */
export interface StoredProvider {
  readonly id: number;
  readonly title: string;
  /** Ids of those who act for it. */
  readonly people: readonly number[];
}

export interface StoredOrder {
  readonly id: number;
  readonly customerId: number;
  readonly providerId: number;
  /** Where it was ordered. */
  readonly boxId: number;
  readonly created_on: string;
  /** It waits for an answer, was accepted or rejected. */
  readonly status: 'PEND' | 'ACPT' | 'RJCT';
}
