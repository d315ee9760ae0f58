/*
 * Prepares rows, icons and permissions for a table of work periods and starts the actions on them.
 * The parent passes its groups as a `HeldList`, which is spread into rows; small predicates then
 * decide what applies to a row or a record. Completing a record is left to `MorvikEditDetailCtrl`,
 * and removing one to `JobWriting` after a confirmation. Since the parent also supplies the
 * service and the look-up function, the same table serves the tab of a day and the dialog of one
 * operator.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, computed, inject, input } from '@angular/core';
import { mdiAlertCircle, mdiCheckCircle, mdiClockOutline } from '@mdi/js';

import type { MorvikSingleRecord } from '../../../../contract/morvik';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { Translations } from '../../../startup/translations';
import { removing } from '../../../ui/dialogs/removing';
import { VnEmpty } from '../../../ui/lists/vn-empty';
import { turningPages } from '../../../ui/lists/turning-pages';
import { PAGE_SIZES, VnPager } from '../../../ui/lists/vn-pager';
import type { HeldList } from '../../../ui/table/held-list';
import { inGroups } from '../../../ui/table/in-groups';
import { VnColumn } from '../../../ui/table/vn-column';
import { VnHeading } from '../../../ui/table/vn-heading';
import { VnTable } from '../../../ui/table/vn-table';
import { AboutPipe } from '../../../ui/text/about-pipe';
import { VnIcon } from '../../../ui/vn-icon';
import { JobWriting } from '../job-dialogs/job-writing';
import { MorvikEditDetailCtrl } from '../morvik-edit-detail-ctrl';
import type { MorvikSrv } from '../morvik-srv';
import { VnJobNumber } from '../vn-job-number';
import { OnOffGroup, OnOffRow, rowsOf } from './on-off-row';
import type { OnOffLookup } from './pair-validation';
import { OnOffTimesPipe } from './on-off-times-pipe';
import { VnPairState } from './vn-pair-state';

/**
 * When operators started and ended work at a station. Each pair of records can be corrected, and validated to make it a
 * job. Projected content is shown if there are no records.
 */
@Component({
  selector: 'vn-on-off-pairs',
  imports: [
    AboutPipe,
    OnOffTimesPipe,
    TranslatePipe,
    VnColumn,
    VnEmpty,
    VnHeading,
    VnIcon,
    VnJobNumber,
    VnPager,
    VnPairState,
    VnTable,
  ],
  templateUrl: './vn-on-off-pairs.html',
  styleUrl: './vn-on-off-pairs.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnOnOffPairs {
  private readonly removing = removing();
  private readonly jobWriting = inject(JobWriting);
  private readonly morvikEditDetailCtrl = inject(MorvikEditDetailCtrl);
  private readonly translations = inject(Translations);

  readonly label = input.required<string>();
  readonly groups = input.required<HeldList<OnOffGroup>>();
  readonly morvik = input.required<MorvikSrv>();
  readonly lookUp = input.required<OnOffLookup>();
  /**
   * The transform lets a parent write the bare attribute, as the tab with the hours of a day does:
   * its empty string becomes `true`. Without the attribute the value is `false`.
   */
  readonly isSortable = input(false, { transform: booleanAttribute });
  readonly pageSizes = input(PAGE_SIZES);

  protected readonly rows = computed(() => inGroups(this.groups(), rowsOf));
  protected readonly lang = this.translations.lang;
  protected readonly icons = {
    alone: mdiAlertCircle,
    none: mdiClockOutline,
    validated: mdiCheckCircle,
  };

  /**
   * Takes a function because `groups` is a required input, and reading it while the component is
   * being constructed would throw.
   */
  protected readonly begin = turningPages(() => this.groups().items());

  /**
   * Only a row that carries its `group` is a heading. `canEdit` returns `false` for a row that has
   * neither `pair` nor `single`.
   */
  protected readonly isHeading = ({ group }: OnOffRow): boolean => !!group;

  /**
   * Whether the records of a row can be edited. Validated pairs can't, and neither can single records that were
   * verified.
   */
  protected readonly canEdit = ({ pair, single }: OnOffRow): boolean =>
    pair ? !pair.on_off_validate : !!single && !isVerified(single);

  /**
   * A record is excluded only if it is verified and also has `synch_gamma_env`. With `checked` '1'
   * and an empty `synch_gamma_env` it can still be completed, and with `checked` '0' the second
   * value doesn't matter.
   */
  protected readonly canComplete = (record: MorvikSingleRecord): boolean =>
    !isVerified(record) || !record.synch_gamma_env;

  protected complete({ station_id, user_id, order_key }: MorvikSingleRecord): void {
    void this.morvikEditDetailCtrl.newJobDetailsForUser(station_id, user_id, order_key);
  }

  protected showRemoveConfirm(record: MorvikSingleRecord, name: string, buttons: Element): void {
    // Taken before the question is shown. `run` executes after the confirmation and uses this
    // copy, not whatever the `morvik` input holds by then.
    const morvik = this.morvik().copy();
    const removal = {
      name,
      heading: this.translations.get('MORVIK.PHRASE.LABEL_65'),
      question: `${name}\n${this.translations.get('MORVIK.PHRASE.LABEL_66')}`,
      run: () => this.jobWriting.remove(record, morvik),
      done: 'MISC.DELETED',
    } as const;
    void this.removing(removal, buttons);
  }
}

/**
 * Compares with the string '1', so a missing value counts as not verified. The constant may stand
 * below the class because the arrow functions that use it run only after the module has been
 * evaluated.
 */
const isVerified = ({ checked }: MorvikSingleRecord): boolean => checked === '1';
