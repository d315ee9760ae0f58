import { ChangeDetectionStrategy, Component, input } from '@angular/core';

import type { AppRecord } from '../core/app-record';
import { VnMoment } from './message/vn-moment';
import { VnAvatar } from './vn-avatar';
import { VnPlaceLink } from './vn-place-link';

/** Two lines below a card: who shared it, when, and the way to where that was. */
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
  /** As the service writes it. */
  readonly date = input<string>();
  /** What was shared, where the card itself doesn't tell. Without a title its author stands there. */
  readonly heading = input<string>();
}
