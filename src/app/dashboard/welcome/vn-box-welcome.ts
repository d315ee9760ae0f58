import { ChangeDetectionStrategy, Component, input } from '@angular/core';

import type { OpenBox } from '../../core/open-box';

@Component({
  selector: 'vn-box-welcome',
  template: 'vn-box-welcome',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnBoxWelcome {
  readonly box = input.required<OpenBox>();
}
