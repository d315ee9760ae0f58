import type { MachineParam } from '../../../src/contract/machines';
import { Rows } from '../../data/rows';
import { firstParams } from './first-data/params';

/** A parameter of a machine, as set in one box. */
export interface StoredParam {
  readonly boxId: number;
  /** Id of the machine's app. */
  readonly fid: string;
  /** Some machines add fields of their own, such as `unit`. The client sends them back unchanged. */
  readonly param: MachineParam;
}

export const machineParams = new Rows<StoredParam>(firstParams);
