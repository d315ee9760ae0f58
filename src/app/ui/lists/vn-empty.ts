import { ChangeDetectionStrategy, Component, input } from '@angular/core';

import { VnIcon } from '../vn-icon';

/** Placeholder for an empty list. Its content can be buttons or links that lead on. */
@Component({
  selector: 'vn-empty',
  imports: [VnIcon],
  template: `
    <vn-icon [path]="icon()" />
    <h2>{{ heading() }}</h2>
    @if (text()) {
      <p>{{ text() }}</p>
    }
    <ng-content />
  `,
  styleUrl: './vn-empty.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnEmpty {
  readonly icon = input.required<string>();
  readonly heading = input.required<string>();
  readonly text = input<string>();
}
