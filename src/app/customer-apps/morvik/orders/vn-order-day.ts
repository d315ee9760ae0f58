/*
 * Dialog that loads the jobs of one order on one day and lists them with their time and duration.
 * The opener supplies the order, the day and the service, and `ngOnInit` starts the request once
 * these inputs are set. The answer is numbered into `jobs`, which the table gets through `list`.
 * Heading, times and durations are formatted in the current language.
 */
import { ChangeDetectionStrategy, Component, OnInit, computed, inject, input, output } from '@angular/core';
import { mdiClipboardTextOutline } from '@mdi/js';

import type { MorvikOrderJob } from '../../../../contract/morvik';
import { formatDate, readTime } from '../../../core/dates';
import { Loading } from '../../../core/loading';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { Translations } from '../../../startup/translations';
import { VnDialog } from '../../../ui/dialogs/vn-dialog';
import { VnEmpty } from '../../../ui/lists/vn-empty';
import { HeldList } from '../../../ui/table/held-list';
import { numbered } from '../../../ui/table/numbered';
import { VnColumn } from '../../../ui/table/vn-column';
import { VnTable } from '../../../ui/table/vn-table';
import { VnIcon } from '../../../ui/vn-icon';
import { formatDuration, formatHour } from '../job-times';
import { JOB_KINDS } from '../job-rules';
import type { MorvikSrv } from '../morvik-srv';

/** Dialog with the jobs that were done for an order on a day. */
@Component({
  selector: 'vn-order-day',
  imports: [TranslatePipe, VnColumn, VnDialog, VnEmpty, VnIcon, VnTable],
  templateUrl: './vn-order-day.html',
  styleUrl: './vn-order-day.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnOrderDay implements OnInit {
  private readonly translations = inject(Translations);

  readonly orderKey = input.required<string>();
  readonly day = input.required<string>();
  /** Sends requests for the box in which the dialog was opened. */
  readonly morvik = input.required<MorvikSrv>();
  readonly closed = output<unknown>();

  /**
   * For order "A1" this gives "#A1", the translated label and then the formatted day, separated by
   * spaces.
   */
  protected readonly heading = computed(() => {
    const day = formatDate(readTime(this.day()), this.translations.lang());
    return `#${this.orderKey()} ${this.translations.get('MORVIK.PHRASE.LABEL_29')} ${day}`;
  });
  private readonly loading = new Loading<readonly MorvikOrderJob[]>().reloadAfterFailedChange();
  private readonly jobs = computed(() => numbered(this.loading.answer()));
  protected readonly list = new HeldList(this.loading, this.jobs);
  protected readonly kinds = JOB_KINDS;
  protected readonly icon = mdiClipboardTextOutline;

  /**
   * Required inputs throw when they are read before Angular has set them, so the request can't
   * start in the constructor or in a field initialiser. It starts once per dialog: a later change
   * of an input alone doesn't load anything.
   */
  ngOnInit(): void {
    void this.loading.ask(() => this.morvik().getExtraOrderHoursInfo(this.orderKey(), this.day()));
  }

  /**
   * An arrow function in a field, like `timeOf`, so that it keeps `this` when it is passed on as a
   * value.
   */
  protected readonly durationOf = ({ duration }: MorvikOrderJob): string =>
    formatDuration(duration, this.translations.lang());

  protected readonly timeOf = ({ start_time }: MorvikOrderJob): string =>
    formatHour(start_time, this.translations.lang());
}
