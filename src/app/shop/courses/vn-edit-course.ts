import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

import type { CreateData } from '../../core/create-data';

/** Offers a course, an event, an exam or a membership in the open box. */
@Component({
  selector: 'vn-edit-course',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnEditCourse {
  readonly data = input<CreateData>();
  readonly closed = output<unknown>();
}
