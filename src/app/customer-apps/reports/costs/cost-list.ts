import type { CostReportRow } from '../../../../contract/reports';
import type { AppPlace } from '../../../core/app-scope';
import { sameId } from '../../../core/ids';
import { ListChoice, PagedList } from '../../../core/paged-list';
import type { ReportCostingService } from './report-costing-service';

/** The costs of one box, whichever is open by the time when an answer comes. */
export class CostList extends PagedList<CostReportRow> {
  constructor(
    private readonly service: ReportCostingService,
    readonly place: AppPlace,
  ) {
    super((query) => service.getReport(query, place), { by: 'id', order: 'asc', perPage: 40 });
  }

  /** Whoever turns the order goes on at the same place of the list. */
  override restart(changes: Partial<ListChoice> = {}): Promise<void> {
    return this.open({ ...this.choice(), ...changes }, this.chosenPage());
  }

  /** Those that were added last. */
  async newest(): Promise<readonly CostReportRow[]> {
    return (await this.ask(1, { by: 'id', order: 'desc' })).data;
  }

  /** As it is now. The service tells whole pages alone: only when it has left its own are the others asked, too. */
  async find({ id }: CostReportRow): Promise<CostReportRow | undefined> {
    const rowOn = async (page: number) => {
      const { data, total } = await this.ask(page);
      return { row: data.find((row) => sameId(row.id, id)), total };
    };
    const here = this.page();
    const { row, total } = await rowOn(here);
    let found = row;
    // New ones stand at the end, as long as nobody orders them otherwise.
    for (let page = Math.ceil(total / this.choice().perPage); page > 0 && !found; page -= 1) {
      found = page === here ? undefined : (await rowOn(page)).row;
    }
    return found;
  }

  private ask(page: number, order: Partial<ListChoice> = {}) {
    return this.service.getReport({ ...this.choice(), ...order, page }, this.place);
  }
}
