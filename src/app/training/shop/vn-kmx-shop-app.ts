import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';

import type { Shop, ShopCoverageRow } from '../../../contract/training';
import { SHOP, appWith } from '../../core/apps';
import { keepChoiceInAddress } from '../../core/choice-in-address';
import { Loading } from '../../core/loading';
import { ListQuery, PagedList } from '../../core/paged-list';
import { TranslatePipe } from '../../startup/translate-pipe';
import { TextKey, Translations } from '../../startup/translations';
import { DialogBoxService } from '../../ui/dialogs/dialog-box-service';
import { VnEmpty } from '../../ui/lists/vn-empty';
import { VnColumn } from '../../ui/table/vn-column';
import { VnTable } from '../../ui/table/vn-table';
import { AboutPipe } from '../../ui/text/about-pipe';
import { KmxShopService } from './kmx-shop-service';

const areas: Readonly<Partial<Record<string, TextKey>>> = {
  AREA: 'TRAINING.TARGET_AREA_AREA',
  COMPANY: 'TRAINING.TARGET_AREA_COMPANY',
  ROLE: 'TRAINING.TARGET_AREA_ROLE',
  SHOP: 'TRAINING.TARGET_AREA_SHOP',
};

/** Table that shows for each type of document how many employees of a shop have it, and how many should. */
@Component({
  selector: 'vn-kmx-shop-app',
  imports: [AboutPipe, TranslatePipe, VnColumn, VnEmpty, VnTable],
  templateUrl: './vn-kmx-shop-app.html',
  styleUrls: ['../../ui/table/tab.scss', '../warning.scss', './vn-kmx-shop-app.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnKmxShopApp {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly kmxShopService = inject(KmxShopService);
  private readonly translations = inject(Translations);

  protected readonly shop = new Loading<Pick<Shop, 'ref_id' | 'title'>>();
  protected readonly list = new PagedList((query) => this.find(query), { by: 'title', order: 'asc' });
  /**
   * Number of employees in the shop, read from the first row of the list: the service repeats it in every row.
   * `undefined` if it is unknown.
   */
  protected readonly totalEmployees = computed(
    () => this.list.items().at(0)?.total_users ?? (this.list.isEmpty() ? 0 : undefined),
  );

  protected readonly app = appWith(SHOP);

  constructor() {
    keepChoiceInAddress(this.list);
    void this.shop.ask(() => this.kmxShopService.getShopByContextId());
  }

  /**
   * Whether too few employees have a document. The service may send the percentages as strings, and "100" would be less
   * than "80".
   */
  protected readonly isBelowTarget = ({ target_percentage, actual_coverage_perc }: ShopCoverageRow) =>
    Number(target_percentage) > Number(actual_coverage_perc);

  protected readonly requiredCoverage = ({ target_percentage }: ShopCoverageRow) =>
    Number(target_percentage) ? `${target_percentage}%` : '—';
  protected readonly targetArea = ({ target_area }: ShopCoverageRow) => {
    const name = areas[target_area];
    return name ? this.translations.get(name) : target_area;
  };

  protected showCertificatesDialog(row: ShopCoverageRow): void {
    const load = () => import('./vn-kmx-certificate-list').then((m) => m.VnKmxCertificateList);
    void this.dialogBoxService.open(load, { row, shop: this.shop.answer() });
  }

  /** Loads a page of the list, and numbers its rows by their position in the whole list. */
  private async find(query: ListQuery) {
    const { data, total } = await this.kmxShopService.getShopCoverageByContextId(query);
    const before = (query.page - 1) * query.perPage;
    return { data: data.map((row, index) => ({ ...row, index: before + index + 1 })), total };
  }
}
