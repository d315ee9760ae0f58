import { ChangeDetectionStrategy, Component, booleanAttribute, input } from '@angular/core';

import { VnIcon } from '../../ui/vn-icon';

/** What a link or button of the app bar, the tab row and the app drawer looks like. */
@Component({
  selector: 'vn-app-item',
  imports: [VnIcon],
  template: `
    <span class="icon"><vn-icon [path]="icon()" /></span>
    <span class="label">{{ label() }}</span>
  `,
  styleUrl: './vn-app-item.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.active]': 'active()' },
})
export class VnAppItem {
  readonly icon = input.required<string>();
  readonly label = input.required<string>();
  readonly active = input(false, { transform: booleanAttribute });
}
