import { Rows } from '../../data/rows';
import { firstBoxes } from './first-data/boxes';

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

/** Oxels and contexts. Oxels stand in the order that their people have saved. */
export const boxes = new Rows<StoredBox>(firstBoxes);
