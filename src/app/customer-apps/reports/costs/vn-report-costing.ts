import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { mdiAlert, mdiCheckCircle, mdiCloseOctagon, mdiPlus, mdiRhombus } from '@mdi/js';

import type { CostReportRow } from '../../../../contract/reports';
import { REPORT_COSTING, appWith } from '../../../core/apps';
import { BoxSyncService } from '../../../core/box-sync-service';
import { OpenAppIds } from '../../../core/open-app-ids';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { TextKey, Translations } from '../../../startup/translations';
import { DialogBoxService } from '../../../ui/dialogs/dialog-box-service';
import { removing } from '../../../ui/dialogs/removing';
import { VnEmpty } from '../../../ui/lists/vn-empty';
import { VnColumn } from '../../../ui/table/vn-column';
import { VnRowMenu } from '../../../ui/table/vn-row-menu';
import { VnTable } from '../../../ui/table/vn-table';
import { CapitalPipe } from '../../../ui/text/capital-pipe';
import { VnIcon } from '../../../ui/vn-icon';
import { CostList } from './cost-list';
import { CostWriting } from './cost-writing';
import { ReportCostingService } from './report-costing-service';

/**
 * Icon and text of each value of `marker`, by which the service rates the costs of an article. The shapes differ for
 * users who can't distinguish the colours. Unknown values are not shown.
 */
const markers: Partial<Record<string, { icon: string; text: TextKey }>> = {
  green: { icon: mdiCheckCircle, text: 'COSTS.GREEN' },
  yellow: { icon: mdiRhombus, text: 'COSTS.YELLOW' },
  red: { icon: mdiCloseOctagon, text: 'COSTS.RED' },
  error: { icon: mdiAlert, text: 'NOUNS.ERROR' },
};

/** Production costs, price and margin of each article. */
@Component({
  selector: 'vn-report-costing',
  imports: [CapitalPipe, TranslatePipe, VnColumn, VnEmpty, VnIcon, VnRowMenu, VnTable],
  templateUrl: './vn-report-costing.html',
  styleUrls: ['../../../ui/search/bar.scss', '../../../ui/table/page.scss', './vn-report-costing.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnReportCosting {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly openBox = inject(BoxSyncService).value;
  private readonly removing = removing();
  private readonly translations = inject(Translations);
  private readonly writing = inject(CostWriting);

  protected readonly list = new CostList(inject(ReportCostingService), inject(OpenAppIds).copy());
  protected readonly mayEdit = computed(() => {
    const box = this.openBox();
    return box?.edit === '1' || !!box?.canEditApp5;
  });

  protected readonly app = appWith(REPORT_COSTING);
  protected readonly icons = { add: mdiPlus };
  protected readonly markers = markers;
  protected readonly pageSizes = [this.list.choice().perPage];

  constructor() {
    void this.list.restart();
  }

  protected readonly budget = figure('production_cost_calculated');
  protected readonly actual = figure('production_cost_from_gamma');
  protected readonly lastPrice = figure('last_price');
  protected readonly margin = figure('margin');

  /** Opens the dialog that changes `row`, or adds a row if there is none. */
  protected edit(row?: CostReportRow): void {
    const load = () => import('./vn-report-costing-edit').then((m) => m.VnReportCostingEdit);
    void this.dialogBoxService.open(load, { list: this.list, row });
  }

  protected remove(row: CostReportRow, menu: Element): void {
    const removal = {
      name: row.article,
      heading: this.translations.get('COSTS.REMOVE_TITLE'),
      question: `${this.translations.get('COSTS.REMOVE_QUESTION')} ${row.article}?`,
      run: () => this.writing.remove(row, this.list),
      action: 'COSTS.REMOVE',
      done: { underWay: 'COSTS.REMOVING', done: 'COSTS.REMOVED' },
    } as const;
    void this.removing(removal, menu);
  }
}

/** The text of a figure, or "-" if it is unknown. A non-breaking space keeps the currency in the same line. */
const figure = (name: keyof CostReportRow) => (row: CostReportRow) =>
  String(row[name] ?? '').replace(' €', '\u00a0€') || '-';
