import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { RouterLink } from '@angular/router';

import type { Member } from '../../contract/people';
import { AddressPipe } from '../session/address-pipe';
import { VnAvatar } from './vn-avatar';

/** List of people with their pictures. The name links to the profile if `uid` is known. */
@Component({
  selector: 'vn-people',
  imports: [AddressPipe, RouterLink, VnAvatar],
  template: `
    <ul>
      @for (person of people(); track $index) {
        @let name = person.name + ' ' + person.surname;
        <li>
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
  readonly people =
    input.required<readonly (Pick<Member, 'name' | 'surname' | 'image'> & { uid?: string })[]>();
}
