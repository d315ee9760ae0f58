import { ChangeDetectionStrategy, Component } from '@angular/core';

/** What children have told, to be listened to and read along. */
@Component({
  selector: 'vn-dizurizev',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnDizurizev {}
