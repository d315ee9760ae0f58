import { ChangeDetectionStrategy, Component, input } from '@angular/core';
@Component({ selector: 'vn-model', template: 'model', changeDetection: ChangeDetectionStrategy.OnPush })
export class VnModel {
  readonly model = input<unknown>();
}
