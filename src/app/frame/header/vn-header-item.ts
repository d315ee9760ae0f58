import { ChangeDetectionStrategy, Component, input } from '@angular/core';

import { VnIcon } from '../../ui/vn-icon';
import { VnNewsDot } from './vn-news-dot';

/** Icon and label for the links and buttons of the top bar. Narrow windows display only the icon. */
@Component({
  selector: 'vn-header-item',
  imports: [VnIcon, VnNewsDot],
  template: `
    <span class="label">{{ label() }}</span>
    <span class="icon">
      <vn-icon [path]="icon()" />
      @if (news()) {
        <vn-news-dot>{{ news() }}</vn-news-dot>
      }
    </span>
  `,
  styleUrl: './vn-header-item.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnHeaderItem {
  readonly icon = input.required<string>();
  readonly label = input.required<string>();
  /** What is new, as text for screen readers. If there is a text, the icon gets a dot. */
  readonly news = input('');
}
