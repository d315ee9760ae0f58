import { ChangeDetectionStrategy, Component, input } from '@angular/core';

import { VnIcon } from '../../ui/vn-icon';
import { VnNewsDot } from './vn-news-dot';

/** What a link or button of the top bar looks like. A phone has room for its icon. */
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
  /** Says what is new; nothing is while it is empty. */
  readonly news = input('');
}
