import { ChangeDetectionStrategy, Component } from '@angular/core';

/** What was tested for leaks. */
@Component({
  selector: 'vn-morvik-leak-test',
  template: '',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnMorvikLeakTest {}
