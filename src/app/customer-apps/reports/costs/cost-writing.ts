import { Injectable, inject } from '@angular/core';

import type { CostReportForm, CostReportRow } from '../../../../contract/reports';
import { besideOthers, changesIn } from '../../../core/beside-others';
import { Create, CreateOnce, deleteOnce } from '../../../core/once';
import { holdSession } from '../../../session/hold-session';
import type { CostList } from './cost-list';
import { ReportCostingService } from './report-costing-service';

/** The fields that a user can edit; empty for a new row. */
export const wordsOf = ({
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

/**
 * Adds, changes and removes costs. A late response updates the list in which the change was begun, not the one that is
 * open by then.
 */
@Injectable({ providedIn: 'root' })
export class CostWriting {
  private readonly service = inject(ReportCostingService);

  /** Call it when a form opens. The returned function adds a row, without duplicates after a lost response. */
  creation(list: CostList): Create<CostReportForm, CostReportRow> {
    const once = new CreateOnce(() => list.newest());
    return async (words, arrived) => {
      const row = await once.run(
        words,
        () => this.service.saveCostReportingRow(words, list.place),
        (row) => !changesIn(trimmedWords(words), trimmedWords(row)),
        arrived,
      );
      list.add(row);
      return row;
    };
  }

  async change(
    row: CostReportRow,
    before: CostReportForm,
    after: CostReportForm,
    list: CostList,
  ): Promise<void> {
    const checkSession = holdSession();
    // The service requires all four fields. Load the current ones, so that changes by others are kept.
    const now = (await list.find(row)) ?? row;
    checkSession();
    const words = besideOthers(before, after, wordsOf(now));
    list.change(await this.service.editCostReportingRow(row.id, words, list.place));
  }

  async remove(row: CostReportRow, list: CostList): Promise<void> {
    await deleteOnce(
      () => this.service.removeCostReportingRow(row.id, list.place),
      async () => !(await list.find(row)),
    );
    list.remove(row.id);
    list.catchUp();
  }
}

/** After a lost response, a row is recognised by its texts. The service may have removed spaces around them. */
const trimmedWords = (words: CostReportForm) =>
  Object.values(wordsOf(words)).map((word: string) => word.trim());
