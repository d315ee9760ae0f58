import { ChangeDetectionStrategy, Component, booleanAttribute, input } from '@angular/core';

import { VnIcon } from '../../ui/vn-icon';
import { VnNewsDot } from '../header/vn-news-dot';

/** Icon and label for the links and buttons of the app bar, the tab row and the app drawer. */
@Component({
  selector: 'vn-app-item',
  imports: [VnIcon, VnNewsDot],
  template: `
    <span class="icon"><vn-icon [path]="icon()" /></span>
    <span class="label">{{ label() }}</span>
    @if (news()) {
      <vn-news-dot>{{ news() }}</vn-news-dot>
    }
  `,
  styleUrl: './vn-app-item.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { '[class.active]': 'active()' },
})
export class VnAppItem {
  readonly icon = input.required<string>();
  readonly label = input.required<string>();
  /** What is new, as text for screen readers. If there is a text, the icon gets a dot. */
  readonly news = input('');
  readonly active = input(false, { transform: booleanAttribute });
}
