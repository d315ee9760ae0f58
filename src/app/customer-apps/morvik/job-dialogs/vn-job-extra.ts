import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';

import type { MorvikJobInfo } from '../../../../contract/morvik';
import { TranslatePipe } from '../../../startup/translate-pipe';
import type { Editing } from '../../../ui/forms/editing';
import { IgnoreMouseWheel } from '../../../ui/forms/ignore-mouse-wheel';
import { VnControl } from '../../../ui/forms/vn-control';
import { VnField } from '../../../ui/forms/vn-field';
import { CapitalPipe } from '../../../ui/text/capital-pipe';
import { extraFields } from './job-labels';
import { JobValues, UNCHECKED, writableExtras } from './job-values';

/**
 * Fields for the additional details of a job, such as the number of pieces. Those that can't be edited are left out.
 */
@Component({
  selector: 'vn-job-extra',
  imports: [CapitalPipe, IgnoreMouseWheel, TranslatePipe, VnControl, VnField],
  templateUrl: './vn-job-extra.html',
  styleUrl: './vn-job-extra.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnJobExtra {
  readonly form = input.required<Pick<Editing<JobValues>, 'fields'>>();
  /** The record of the job when the dialog opened. */
  readonly info = input.required<MorvikJobInfo>();

  protected readonly unchecked = UNCHECKED;
  protected readonly fields = computed(() => {
    const writable = writableExtras(this.info());
    return extraFields.filter(({ name }) => writable.has(name));
  });
}
