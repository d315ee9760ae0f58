import { Injectable, inject } from '@angular/core';

import type { CostReportForm, CostReportRow } from '../../../../contract/reports';
import type { FieldLabels } from '../../../core/field-labels';
import { Normalizers, isAsWritten, mergeChanges } from '../../../core/merge-changes';
import { Create, CreateOnce } from '../../../core/once';
import { StaleCheck } from '../../../core/stale-check';
import { plainNumber } from '../../../core/typed-values';
import type { CostList } from './cost-list';
import { ReportCostingService } from './report-costing-service';

/** The fields that a user can edit; empty for a new row. */
export const valuesOf = ({
  article = '',
  production_cost_calculated = '',
  last_price = '',
  description = '',
}: Partial<CostReportForm> = {}): CostReportForm => ({
  article,
  production_cost_calculated,
  last_price,
  description,
});

/** Users type "13", and the service may send "13,00". */
const costNormalizers: Normalizers<CostReportForm> = {
  production_cost_calculated: plainNumber,
  last_price: plainNumber,
};

export const costLabels: FieldLabels<CostReportForm> = {
  article: 'COSTS.ARTICLE_NAME',
  production_cost_calculated: 'COSTS.CALCULATED',
  last_price: 'COSTS.LAST_PRICE',
  description: 'NOUNS.DESCRIPTION',
};

/**
 * Adds, changes and removes costs. A change is shown in the list where the user has made it, even if another list is open
 * when the response arrives.
 */
@Injectable({ providedIn: 'root' })
export class CostWriting {
  private readonly staleCheck = inject(StaleCheck);
  private readonly service = inject(ReportCostingService);

  creation(list: CostList): Create<CostReportForm, CostReportRow> {
    const once = new CreateOnce<CostReportForm, CostReportRow>(
      () => list.newest(),
      (row, values) => isAsWritten(row, values, costNormalizers),
    );
    return (values) => once.run(values, () => this.service.saveCostReportingRow(values, list.appIds));
  }

  async change(
    row: CostReportRow,
    before: CostReportForm,
    after: CostReportForm,
    list: CostList,
  ): Promise<void> {
    // The service requires all fields of a row. Load the current ones, so that changes by other users are kept.
    const now = (await list.find(row)) ?? row;
    const values = mergeChanges(before, after, valuesOf(now), [], costNormalizers);
    list.change(await this.service.editCostReportingRow(row.id, values, list.appIds));
  }

  async remove(row: CostReportRow, list: CostList): Promise<void> {
    await this.staleCheck.delete(
      {
        item: row,
        values: valuesOf,
        normalizers: costNormalizers,
        labels: costLabels,
        find: () => list.find(row),
        show: (latest) => list.change(latest),
      },
      {
        remove: () => this.service.removeCostReportingRow(row.id, list.appIds),
        drop: () => {
          list.remove(row.id);
          list.catchUp();
        },
      },
    );
  }
}
