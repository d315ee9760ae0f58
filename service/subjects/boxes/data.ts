import { Rows } from '../../data/rows';
import { firstBoxes } from './first-data/boxes';

/** An Oxel or a context. Ids grow with time: a higher id was created later. */
export interface StoredBox {
  readonly id: number;
  /** Id of the box above this one; 0 for an Oxel. */
  readonly parentid: number;
  readonly name: string;
  readonly descr: string;
  readonly image: string;
  readonly icon: string;
  readonly cluster_id: number;
  readonly organization_id?: number;
  readonly owner_id: number;
  /** Bytes that are used in this box from the start. The size of uploaded files is added in `quota.ts`. */
  readonly space: number;
  /** How many people an Oxel may have. Absent: as many as the standard plan allows. */
  readonly seats?: number;
  /** Ids of the customer apps that are switched on here. */
  readonly apps?: readonly string[];
  /** Ids of people who manage the courses of this box, whatever groups they are in. */
  readonly courseAdmins?: readonly number[];
}

/** Oxels and contexts. Lists that are sorted by `savedorder` show the Oxels in this order. */
export const boxes = new Rows<StoredBox>(firstBoxes);
