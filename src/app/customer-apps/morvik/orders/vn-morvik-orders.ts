/*
 * Shows the orders of a day as a table and opens a dialog with the jobs of one of them. The
 * selected day goes to `getOrdersDuration`, whose reply is numbered into `rows` and handed to the
 * table through `list`. The dialog takes over the order key, the day and its own copy of the
 * service.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { mdiClipboardTextOutline } from '@mdi/js';

import type { MorvikOrder } from '../../../../contract/morvik';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { DialogBoxService } from '../../../ui/dialogs/dialog-box-service';
import { VnEmpty } from '../../../ui/lists/vn-empty';
import { HeldList } from '../../../ui/table/held-list';
import { numbered } from '../../../ui/table/numbered';
import { VnColumn } from '../../../ui/table/vn-column';
import { VnTable } from '../../../ui/table/vn-table';
import { VnIcon } from '../../../ui/vn-icon';
import { JOB_KINDS } from '../job-rules';
import { MorvikSrv } from '../morvik-srv';
import { DayData } from '../day-data';
import { VnMorvikDay } from '../vn-morvik-day';

/**
 * `getOrdersDuration` declares no defaults for these four counts, unlike for the two durations in
 * `TIMES`.
 */
const PIECES = [
  { field: 'request_order_count', name: 'MORVIK.PHRASE.LABEL_69' },
  { field: 'overall_count_pieces', name: 'MORVIK.PHRASE.LABEL_70' },
  { field: 'today_count_pieces', name: 'MORVIK.PHRASE.LABEL_71' },
  { field: 'remaining_order_count', name: 'MORVIK.PHRASE.LABEL_72' },
] as const;

const TIMES = [
  { field: 'total_duration', ...JOB_KINDS.user },
  { field: 'total_duration_mc', ...JOB_KINDS.machine },
] as const;

/** The progress of each order. */
@Component({
  selector: 'vn-morvik-orders',
  imports: [TranslatePipe, VnColumn, VnEmpty, VnIcon, VnMorvikDay, VnTable],
  templateUrl: './vn-morvik-orders.html',
  styleUrls: ['../../../ui/table/tab.scss', './vn-morvik-orders.scss'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMorvikOrders {
  private readonly dialogBoxService = inject(DialogBoxService);
  private readonly morvikSrv = inject(MorvikSrv);

  /**
   * Has to stay above `rows` and `list`, since field initialisers run in order and `list` reads
   * `orders.loading` at once.
   */
  protected readonly orders = new DayData((day) => this.morvikSrv.getOrdersDuration(day));
  private readonly rows = computed(() => numbered(this.orders.reply()));
  protected readonly list = new HeldList(this.orders.loading, this.rows);
  protected readonly pieces = PIECES;
  protected readonly times = TIMES;
  protected readonly icon = mdiClipboardTextOutline;

  constructor() {
    this.orders.follow();
  }

  /**
   * The day is read once, as a plain string, so an open dialog stays with it when another day is
   * chosen. `copy()` likewise keeps its requests on the current box after the user opens another
   * one.
   */
  protected showExtraDetails({ orderKey }: MorvikOrder): void {
    const load = () => import('./vn-order-day').then((m) => m.VnOrderDay);
    const inputs = { orderKey, day: this.orders.day(), morvik: this.morvikSrv.copy() };
    void this.dialogBoxService.open(load, inputs);
  }
}
