import type { CostReportForm } from '../../../src/contract/reports';
import { Rows } from '../../data/rows';
import { firstCosts } from './first-data/costs';

/** What people have told. All else is worked out when somebody asks. */
export interface StoredCost extends CostReportForm {
  readonly id: number;
  readonly boxId: number;
}

export const costs = new Rows<StoredCost>(() => firstCosts().rows);
