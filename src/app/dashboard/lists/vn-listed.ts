import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { RouterLink } from '@angular/router';

import { VnAvatar } from '../../ui/vn-avatar';
import type { Cut } from './cut';

/**
 * One line of a short list. All of it leads to what it tells of; what can be used beside that lies above. In front stands
 * a picture, or what the parent marks as `lead`.
 */
@Component({
  selector: 'vn-listed',
  imports: [RouterLink, VnAvatar],
  template: `
    <ng-content select="[lead]"><vn-avatar [name]="name().whole" [image]="image() ?? ''" /></ng-content>
    <div class="words">
      @let way = address();
      @if (way === true) {
        <button
          type="button"
          class="vn-plain name"
          [attr.aria-label]="name().whole"
          [title]="name().whole"
          (click)="opened.emit()"
        >
          {{ name().shown }}
        </button>
      } @else if (way) {
        <a class="vn-plain name" [attr.aria-label]="name().whole" [title]="name().whole" [routerLink]="way">
          {{ name().shown }}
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
  readonly name = input.required<Cut>();
  readonly details = input<readonly Cut[]>();
  readonly image = input<string>();
  /** Where it leads, for links; `true` reports the wish to go there. */
  readonly address = input<readonly (string | number)[] | true>();
  readonly opened = output();
}
