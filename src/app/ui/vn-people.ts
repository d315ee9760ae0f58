import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { RouterLink } from '@angular/router';

import type { Member } from '../../contract/people';
import { AddressPipe } from '../session/address-pipe';
import { VnAvatar } from './vn-avatar';

export type ListedPerson = Pick<Member, 'name' | 'surname' | 'image'> & { uid?: string };

/** List of people with their pictures. The name links to the profile if `uid` is known. */
@Component({
  selector: 'vn-people',
  imports: [AddressPipe, RouterLink, VnAvatar],
  template: `
    <ul>
      @for (person of people(); track $index) {
        @let name = person.name + ' ' + person.surname;
        <li [attr.aria-posinset]="total() ? $index + 1 : null" [attr.aria-setsize]="total()">
          <vn-avatar [name]="name" [image]="person.image" />
          @if (person.uid) {
            <a class="vn-plain" [routerLink]="'vontrelUserProfile' | address: { uid: person.uid }">{{
              name
            }}</a>
          } @else {
            {{ name }}
          }
        </li>
      }
    </ul>
  `,
  styleUrl: './vn-people.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnPeople {
  readonly people = input.required<readonly ListedPerson[]>();
  /** Number of all people, for screen readers, if only the first of them are in `people`. */
  readonly total = input<number>();
}
