import type { CostReportForm } from '../../../src/contract/reports';
import { Rows } from '../../data/rows';
import { firstCosts } from './first-data/costs';

/** What users enter about an article. The other columns are calculated for each request. */
export interface StoredCost extends CostReportForm {
  readonly id: number;
  readonly boxId: number;
}

export const costs = new Rows<StoredCost>(() => firstCosts().rows);
