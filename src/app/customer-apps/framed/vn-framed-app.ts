import { ChangeDetectionStrategy, Component } from '@angular/core';

/** An app that runs elsewhere, in a frame for each of its tabs. */
@Component({
  selector: 'vn-framed-app',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnFramedApp {}
