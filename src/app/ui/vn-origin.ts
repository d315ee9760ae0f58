import { ChangeDetectionStrategy, Component, input } from '@angular/core';

import type { AppRecord } from '../core/app-record';
import { VnMoment } from './message/vn-moment';
import { VnAvatar } from './vn-avatar';
import { VnPlaceLink } from './vn-place-link';

/** Footer of a card in two lines: who shared its content, when, and a link to the box where it was shared. */
@Component({
  selector: 'vn-origin',
  imports: [VnAvatar, VnMoment, VnPlaceLink],
  template: `
    <vn-avatar [title]="author()" [name]="author()" [image]="image()" />
    <p [class.heading]="heading() !== undefined">
      <span [title]="heading() || author()">{{ heading() || author() }}</span>
      @if (date(); as date) {
        <time [vnMoment]="date"></time>
      }
    </p>
    <p>
      @if (heading()) {
        <span class="author">{{ author() }}</span>
      }
      <vn-place-link nameOnly [of]="place()" [app]="app()" />
    </p>
  `,
  styleUrl: './vn-origin.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnOrigin {
  readonly author = input.required<string>();
  readonly image = input.required<string>();
  readonly place = input.required<{ objid: number; objname: string }>();
  readonly app = input.required<AppRecord>();
  /** Time when the content was shared, as the service sends it. `readTime` parses it. */
  readonly date = input<string>();
  /**
   * Title of the shared item, for cards that don't show it themselves. It takes the first line, and the author moves to
   * the second.
   */
  readonly heading = input<string>();
}
