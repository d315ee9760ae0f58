import type { CostReportRow } from '../../../../contract/reports';
import type { AppIds } from '../../../core/open-app-ids';
import { ListQuery, PagedList } from '../../../core/paged-list';
import { readPages } from '../../../core/read-pages';
import type { ReportCostingService } from './report-costing-service';

/** The costs in one box. The list keeps requesting the costs of that box after the user has opened another one. */
export class CostList extends PagedList<CostReportRow> {
  constructor(
    private readonly service: ReportCostingService,
    readonly appIds: AppIds,
  ) {
    const first = { by: 'id', order: 'asc', perPage: 40, keepsPage: true } as const;
    super((query) => service.getReport(query, appIds), first);
  }

  /** Loads one page of rows, sorted from the newest to the oldest. */
  async newest(): Promise<readonly CostReportRow[]> {
    const { data } = await this.ask({ by: 'id', order: 'desc', page: 1 });
    return data;
  }

  /**
   * Loads the current state of a row. If the row is not on the current page, because it was just added or has moved,
   * all pages are searched.
   */
  async find({ id }: CostReportRow): Promise<CostReportRow | undefined> {
    const isSameRow = (row: CostReportRow) => row.id === id;
    const { data, total } = await this.ask({ page: this.page() });
    const found = data.find(isSameRow);
    if (found || data.length >= (total ?? Infinity)) {
      return found;
    }
    const all = await readPages(
      ({ page }) => this.ask({ by: 'id', order: 'asc', page }),
      (rows) => rows.has(id),
    );
    return all.get(id);
  }

  private ask(query: Partial<ListQuery> & Pick<ListQuery, 'page'>) {
    return this.service.getReport({ ...this.choice(), ...query }, this.appIds);
  }
}
