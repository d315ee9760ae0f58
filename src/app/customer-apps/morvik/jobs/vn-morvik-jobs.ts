import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The jobs of a day: who, at which machine, on which order, for how long. */
@Component({
  selector: 'vn-morvik-jobs',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMorvikJobs {}
