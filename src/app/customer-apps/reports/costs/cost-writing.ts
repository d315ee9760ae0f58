import { Injectable, inject } from '@angular/core';

import type { CostReportForm, CostReportRow } from '../../../../contract/reports';
import { besideOthers, changesIn } from '../../../core/beside-others';
import { Create, CreateOnce, deleteOnce } from '../../../core/once';
import { holdSession } from '../../../session/hold-session';
import type { CostList } from './cost-list';
import { ReportCostingService } from './report-costing-service';

/** What people tell of a row; nothing yet of a new one. */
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

/** Adds, corrects and removes costs. Whatever comes late changes the list that was open when it began, and no other. */
@Injectable({ providedIn: 'root' })
export class CostWriting {
  private readonly service = inject(ReportCostingService);

  /** For a form that opens. What it hands back adds a row. */
  creation(list: CostList): Create<CostReportForm, CostReportRow> {
    const once = new CreateOnce(() => list.newest());
    return async (words, arrived) => {
      const row = await once.run(
        words,
        () => this.service.saveCostReportingRow(words, list.place),
        (row) => !changesIn(bare(words), bare(row)),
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
    // The service takes all four fields.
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

/** A row whose answer got lost is known by its words. Spaces around them may not be stored. */
const bare = (words: CostReportForm) => Object.values(wordsOf(words)).map((word: string) => word.trim());
