import { ChangeDetectionStrategy, Component, computed, effect, input, untracked } from '@angular/core';
import { MatMenu, MatMenuContent, MatMenuTrigger } from '@angular/material/menu';
import { mdiFileChartOutline, mdiOpenInNew } from '@mdi/js';

import { Loading } from '../../../core/loading';
import { webAddress } from '../../../core/web-address';
import { TranslatePipe } from '../../../startup/translate-pipe';
import type { TextKey } from '../../../startup/translations';
import { VnIcon } from '../../../ui/vn-icon';
import { VnLoading } from '../../../ui/vn-loading';
import { VnMenuPanel } from '../../../ui/vn-menu-panel';
import type { DocumentSearch } from './document-search';

const MAX_REPORT_ROWS = 1000;

/** Creates a CSV or PDF report of all pages of the list. */
@Component({
  selector: 'vn-document-reports',
  imports: [MatMenu, MatMenuContent, MatMenuTrigger, TranslatePipe, VnIcon, VnLoading, VnMenuPanel],
  templateUrl: './vn-document-reports.html',
  styleUrls: ['../../../ui/search/bar.scss', './vn-document-reports.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnDocumentReports {
  readonly search = input.required<DocumentSearch>();

  protected readonly reports = (['csv', 'pdf'] as const).map((format) => {
    const loading = new Loading<string>();
    return { format, loading, address: computed(() => webAddress(loading.answer() ?? '')) };
  });
  private readonly total = computed(() => this.search().list.total());
  protected readonly isPossible = computed(() => {
    const total = this.total() ?? 0;
    return total > 0 && total <= MAX_REPORT_ROWS;
  });
  /** Why no report is possible. `undefined` as well while the number of documents is unknown. */
  protected readonly reason = computed((): TextKey | undefined => {
    if (this.isPossible() || this.total() === undefined) {
      return undefined;
    }
    return this.total() === 0 ? 'TRAINING.NONE_TO_REPORT' : 'PHRASE.LABEL_8028';
  });
  /**
   * `true` while a report is being created, and while the list isn't loaded: its total decides whether a report is
   * possible.
   */
  protected readonly isBusy = computed(() => {
    const { failure, underWay } = this.search().list.loading;
    return !!failure() || underWay() || this.reports.some(({ loading }) => loading.underWay());
  });
  protected readonly icons = { open: mdiOpenInNew, report: mdiFileChartOutline };

  constructor() {
    // When the list reloads, remove the links to earlier reports, which may not match the new rows.
    effect(() => {
      if (this.search().list.loading.underWay()) {
        untracked(() => this.reports.forEach(({ loading }) => loading.clear()));
      }
    });
  }
}
