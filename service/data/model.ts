import type {
  Cluster,
  GroupCategory,
  Language,
  Organization,
  OxelBio,
  PublicProfile,
} from '../../src/contract/records';

/** What the service knows. The records it sends are made of this, for the person who asks. */
export interface Data {
  clusters: Cluster[];
  organizations: StoredOrganization[];
  people: Person[];
  /** Oxels and contexts. Oxels stand in the order that their people have saved. */
  boxes: StoredBox[];
  groups: StoredGroup[];
  bios: StoredBio[];
  mailInvitations: MailInvitation[];
  /** Who asked last for a new password. */
  passwordResetFor: string;
  /** By the last part of their address. */
  uploadedPictures: Map<string, File>;
  /** The upload storage: objects by key, and uploads whose parts are still arriving, by their id. */
  storedFiles: Map<string, StoredFile>;
  openUploads: Map<string, { type: string; parts: Map<number, Buffer> }>;
  /** Of what was created since the start. */
  lastId: number;
}

export interface StoredFile {
  type: string;
  bytes: Buffer;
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
  /** Told at the start, for those who try the client. */
  demo?: string;
}

export interface StoredOrganization extends Organization {
  /** Ids of those who act for it. */
  people: number[];
}

/** Ids grow with time: the higher one was created later. */
export interface StoredBox {
  id: number;
  /** 0 for an Oxel. */
  parentid: number;
  name: string;
  descr: string;
  image: string;
  icon: string;
  cluster_id: number;
  organization_id?: number;
  owner_id: number;
  /** Bytes of what was shared right here. */
  space: number;
}

export interface StoredGroup {
  id: number;
  boxId: number;
  name: string;
  descr: string;
  category: GroupCategory;
  active: boolean;
  /** Ids of people. */
  members: number[];
}

export const ADMINISTRATORS = '0';
export const MEMBERS = '1';
export const GUESTS = '2';

/** How somebody presents himself in one Oxel. */
export interface StoredBio extends OxelBio {
  oxelId: number;
  uid: string;
}

/** An invitation to somebody who has no account yet. The mail brings both keys. */
export interface MailInvitation {
  key1: string;
  key2: string;
  to_mail: string;
  groupId: number;
}
