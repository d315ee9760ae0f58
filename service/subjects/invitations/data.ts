import type { ImportedInvitation } from '../../../src/contract/invitations';
import { Rows } from '../../data/rows';
import type { Refusal } from '../../requests/refusal';
import { importFiles as firstFiles } from './first-data/import-files';
import { firstInvitations } from './first-data/invitations';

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

/** Those that nobody has answered yet. */
export const invitations = new Rows<StoredInvitation>(firstInvitations);

export const importFiles = new Rows<ImportFile>(() => firstFiles);
