import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { RouterLink } from '@angular/router';

import { VnAvatar } from '../../ui/vn-avatar';
import type { ShortenedText } from './cut';

/**
 * A line of a short list. It begins with a picture, or with the content that the parent marks as `lead`. The link to
 * its item covers the whole line; other controls lie above that link.
 */
@Component({
  selector: 'vn-listed',
  imports: [RouterLink, VnAvatar],
  template: `
    <ng-content select="[lead]"><vn-avatar [name]="name().whole" [image]="image() ?? ''" /></ng-content>
    <div class="words">
      @let link = address();
      <!-- Screen readers get the full name instead of the shortened one. -->
      @if (link === true) {
        <button type="button" class="vn-plain name" [title]="name().whole" (click)="opened.emit()">
          <span aria-hidden="true">{{ name().shown }}</span>
          <span class="vn-unseen">{{ name().whole }}</span>
        </button>
      } @else if (link) {
        <a class="vn-plain name" [title]="name().whole" [routerLink]="link">
          <span aria-hidden="true">{{ name().shown }}</span>
          <span class="vn-unseen">{{ name().whole }}</span>
        </a>
      } @else {
        <span class="name" [title]="name().whole">{{ name().shown }}</span>
      }
      @for (detail of details(); track $index) {
        @if (detail.whole) {
          <span class="detail" [title]="detail.whole">{{ detail.shown }}</span>
        }
      }
    </div>
    <ng-content />
  `,
  styleUrl: './vn-listed.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnListed {
  readonly name = input.required<ShortenedText>();
  readonly details = input<readonly ShortenedText[]>();
  readonly image = input<string>();
  /** URL that the name links to. With `true`, a click emits `opened` instead. */
  readonly address = input<readonly (string | number)[] | true>();
  readonly opened = output();
}
