import type { MachineParam } from '../../../src/contract/machines';
import { Rows } from '../../data/rows';
import { firstParams } from './first-data/params';

/** How a machine is set in a box. */
export interface StoredParam {
  readonly boxId: number;
  /** The id of the machine's app. */
  readonly fid: string;
  /** With all that its machine tells of it. */
  readonly param: MachineParam;
}

export const machineParams = new Rows<StoredParam>(firstParams);
