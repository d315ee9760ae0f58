import type { ImportedInvitation } from '../../../src/contract/invitations';
import { Rows } from '../../data/rows';
import type { Refusal } from '../../requests/refusal';
import { importFiles as firstFiles } from './first-data/import-files';
import { firstInvitations } from './first-data/invitations';

/** An invitation to an e-mail address. People without an account find it after signing up. */
export interface StoredInvitation extends Addressee {
  readonly id: number;
  readonly fromId: number;
  readonly boxId: number;
  /** Groups that a person joins by accepting. */
  readonly groupIds: readonly number[];
  /** Key in the link of the invitation mail. Absent: the e-mail address is the key. */
  readonly key?: string;
}

export interface Addressee {
  readonly email: string;
  /** Name that the inviting user has entered, for people without an account. */
  readonly name: string;
}

/** An imported list of people to invite to a box, and what became of each. */
export interface ImportFile {
  readonly name: string;
  readonly boxId: number;
  readonly rows: readonly ImportedInvitation[];
  /** Results by row. Absent until the invitations have been sent. */
  readonly outcomes?: readonly ImportOutcome[];
}

export interface ImportOutcome extends Pick<ImportedInvitation, 'username' | 'email'> {
  /** Reason why this person was not invited. Absent if the invitation was sent. */
  readonly refusal?: Refusal;
}

/** Invitations that nobody has answered or withdrawn yet. */
export const invitations = new Rows<StoredInvitation>(firstInvitations);

export const importFiles = new Rows<ImportFile>(() => firstFiles);
