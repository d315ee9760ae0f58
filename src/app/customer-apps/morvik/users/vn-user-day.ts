/*
 * Wraps the list of an operator's jobs on one day in a large dialog. The inputs go straight to the
 * list, which does the work, while the title names the operator and the line about it gives the
 * day in the current language.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';

import type { MorvikUserHours } from '../../../../contract/morvik';
import { formatDay, readTime } from '../../../core/dates';
import { Translations } from '../../../startup/translations';
import { VnDialog } from '../../../ui/dialogs/vn-dialog';
import { hoursHeading } from '../hours-heading';
import type { MorvikSrv } from '../morvik-srv';
import { VnUserJobs } from './vn-user-jobs';

/** Dialog with the jobs of an operator on a day. */
@Component({
  selector: 'vn-user-day',
  imports: [VnDialog, VnUserJobs],
  template: `
    <vn-dialog closable large [heading]="heading()" [about]="about()" (closed)="closed.emit($event)">
      <vn-user-jobs [user]="user()" [day]="day()" [morvik]="morvik()" [label]="heading()" />
    </vn-dialog>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnUserDay {
  private readonly lang = inject(Translations).lang;

  readonly user = input.required<MorvikUserHours>();
  readonly day = input.required<string>();
  readonly morvik = input.required<MorvikSrv>();
  /**
   * Passes on whatever the inner dialog closes with, unchanged, to whoever opened this one.
   */
  readonly closed = output<unknown>();

  /**
   * Takes the input signal itself, not its value: a required input can't be read yet while the
   * fields are being initialised.
   */
  protected readonly heading = hoursHeading(this.user);
  protected readonly about = computed(() => formatDay(readTime(this.day()), this.lang()));
}
