import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The doc types of the open category. */
@Component({
  selector: 'vn-kmx-course-app',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnKmxCourseApp {}
