/*
 * Turns kinds of work into a flat list of table rows, one heading for each kind followed by its
 * records. The numbered kinds come from the parent; `rowsOf` expands them, and the length of
 * `records` later tells headings from records. From a kind of work, the form for a new job can be
 * opened through `MorvikEditDetailCtrl`.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { mdiClockOutline, mdiPlus } from '@mdi/js';

import type { MorvikOnOffWork } from '../../../../contract/morvik';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { Translations } from '../../../startup/translations';
import { VnEmpty } from '../../../ui/lists/vn-empty';
import type { HeldList } from '../../../ui/table/held-list';
import { inGroups } from '../../../ui/table/in-groups';
import { VnColumn } from '../../../ui/table/vn-column';
import { VnHeading } from '../../../ui/table/vn-heading';
import { VnTable } from '../../../ui/table/vn-table';
import { AboutPipe } from '../../../ui/text/about-pipe';
import { VnIcon } from '../../../ui/vn-icon';
import { MorvikEditDetailCtrl } from '../morvik-edit-detail-ctrl';
import { VnJobNumber } from '../vn-job-number';
import type { OnOffRow } from './on-off-row';
import { OnOffTimesPipe } from './on-off-times-pipe';

interface Row extends OnOffRow {
  readonly work: MorvikOnOffWork;
}

/**
 * The work needs an `id` because row ids are built from it. The parent adds it with `numbered`.
 */
type NumberedWork = MorvikOnOffWork & { id: number };

/**
 * Work 3 with the records 8 and 9 becomes the rows '3', '3-8' and '3-9'. The prefix keeps the id
 * of a record apart from that of a heading. Work without `data_raw` yields just its heading.
 */
const rowsOf = (work: NumberedWork): Row[] => [
  { id: `${work.id}`, work, records: [] },
  ...(work.data_raw ?? []).map((record) => ({ id: `${work.id}-${record.id}`, work, records: [record] })),
];

/**
 * The original records of when an operator started and ended work on a day, grouped by kind of work. Another table
 * shows them combined into pairs.
 */
@Component({
  selector: 'vn-on-off-records',
  imports: [
    AboutPipe,
    OnOffTimesPipe,
    TranslatePipe,
    VnColumn,
    VnEmpty,
    VnHeading,
    VnIcon,
    VnJobNumber,
    VnTable,
  ],
  templateUrl: './vn-on-off-records.html',
  styleUrl: './vn-on-off-pairs.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnOnOffRecords {
  private readonly morvikEditDetailCtrl = inject(MorvikEditDetailCtrl);

  readonly label = input.required<string>();
  readonly kinds = input.required<HeldList<NumberedWork>>();

  protected readonly rows = computed(() => inGroups(this.kinds(), rowsOf));
  protected readonly icons = { add: mdiPlus, none: mdiClockOutline };

  /**
   * Relies on `rowsOf`, which gives a heading no records and every other row exactly one.
   */
  protected readonly isHeading = ({ records }: Row): boolean => records.length === 0;
  /**
   * Returns `undefined` for a heading, as there is no first record to take the station from.
   */
  protected readonly stationOf = ({ records: [record] }: Row) => record?.station_name;
  protected readonly lang = inject(Translations).lang;

  /** Opens the form for a new job, filled in with the station, operator and order of the first record. */
  protected add({ data_raw = [] }: MorvikOnOffWork): void {
    // Without records this is `undefined`, and the form is then requested with no station,
    // operator or order.
    const first = data_raw.at(0);
    void this.morvikEditDetailCtrl.newJobDetailsForUser(first?.station_id, first?.user_id, first?.order_key);
  }
}
