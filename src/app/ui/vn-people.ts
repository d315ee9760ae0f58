import { ChangeDetectionStrategy, Component, input } from '@angular/core';

import type { Member } from '../../contract/people';
import { VnAvatar } from './vn-avatar';

/** People below each other, with their pictures. */
@Component({
  selector: 'vn-people',
  imports: [VnAvatar],
  template: `
    <ul>
      @for (person of people(); track $index) {
        @let name = person.name + ' ' + person.surname;
        <li>
          <vn-avatar [name]="name" [image]="person.image" />
          {{ name }}
        </li>
      }
    </ul>
  `,
  styleUrl: './vn-people.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnPeople {
  readonly people = input.required<readonly Pick<Member, 'name' | 'surname' | 'image'>[]>();
}
