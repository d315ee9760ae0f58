/*
 * Loads the jobs that one operator has on one day and shows them as table rows. The parent passes
 * in the operator, the day and the service that is asked, so nothing is injected here. The request
 * starts when the component is initialised; its answer is held in `jobs`, from which `list` takes
 * the rows for the table. The template compares raw codes of the server, `'1'` and `'YES'`, to get
 * the two flags of the state column.
 */
import { ChangeDetectionStrategy, Component, OnInit, input } from '@angular/core';
import { mdiClockOutline } from '@mdi/js';

import type { MorvikUserHours, MorvikUserJob } from '../../../../contract/morvik';
import { Loading } from '../../../core/loading';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { VnEmpty } from '../../../ui/lists/vn-empty';
import { HeldList } from '../../../ui/table/held-list';
import { VnColumn } from '../../../ui/table/vn-column';
import { VnTable } from '../../../ui/table/vn-table';
import type { MorvikSrv } from '../morvik-srv';
import { VnMorvikDuration } from '../vn-morvik-duration';
import { VnMorvikState } from '../vn-morvik-state';

/** Table with the jobs of an operator on a day. */
@Component({
  selector: 'vn-user-jobs',
  imports: [TranslatePipe, VnColumn, VnEmpty, VnMorvikDuration, VnMorvikState, VnTable],
  template: `
    <vn-table [label]="label()" [list]="list">
      <ng-container *vnColumn="let job of list; name: 'MISC.ID' | translate; as: 'id'; text: 'id'" />
      <vn-morvik-state
        *vnColumn="let job of list; name: 'MORVIK.PHRASE.LABEL_51' | translate"
        [verified]="job.checked === '1'"
        [synced]="job.synch_gamma_env === 'YES'"
      />
      <ng-container
        *vnColumn="let job of list; name: 'MORVIK.PHRASE.LABEL_6' | translate; text: 'station_name'"
      />
      <ng-container
        *vnColumn="
          let job of list;
          name: 'MORVIK.PHRASE.LABEL_7' | translate;
          as: 'name';
          text: 'operation_name'
        "
      />
      <vn-morvik-duration
        *vnColumn="let job of list; name: 'MORVIK.PHRASE.LABEL_11' | translate"
        [booked]="job.duration_readable"
        [corrected]="job.duration_overlapped_readable"
      />
      <vn-empty [icon]="icon" [heading]="'MORVIK.PHRASE.NA' | translate" />
    </vn-table>
  `,
  styles: `
    // Let only the table scroll, so that the close button of the surrounding dialog or drawer stays visible.
    :host {
      position: relative;
      display: block;
      min-height: 0;
      overflow: hidden auto;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnUserJobs implements OnInit {
  readonly user = input.required<MorvikUserHours>();
  readonly day = input.required<string>();
  readonly morvik = input.required<MorvikSrv>();
  readonly label = input.required<string>();

  private readonly jobs = new Loading<MorvikUserJob[]>().reloadAfterFailedChange();
  /**
   * Until there is an answer, the rows are an empty array, so the table never has to deal with
   * `undefined`.
   */
  protected readonly list = new HeldList(this.jobs, () => this.jobs.answer() ?? []);
  protected readonly icon = mdiClockOutline;

  ngOnInit(): void {
    // Required inputs can't be read before initialisation, so the request starts here and not in a
    // field. This hook runs once per instance: a later change of `user` or `day` does not call
    // `ask` again.
    void this.jobs.ask(() => this.morvik().getExtraUserHoursInfo(this.user().uId, this.day(), 'day'));
  }
}
