import {
  ApplicationRef,
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  booleanAttribute,
  computed,
  inject,
  input,
  signal,
} from '@angular/core';
import { RouterLink } from '@angular/router';

import type { Member } from '../../contract/people';
import { fullName } from '../core/full-name';
import { AddressPipe } from '../session/address-pipe';
import { VnAvatar } from './vn-avatar';

export type ListedPerson = Pick<Member, 'uid' | 'name' | 'surname' | 'image'>;

/**
 * Names and pictures of people, to see who they are. A name links to the profile if `uid` is known. For thousands of
 * people, use `vn-all-people`.
 */
@Component({
  selector: 'vn-people',
  imports: [AddressPipe, RouterLink, VnAvatar],
  template: `
    <ul>
      @for (person of people(); track $index) {
        @let name = fullName(person);
        <li [attr.aria-posinset]="total() ? $index + 1 : null" [attr.aria-setsize]="total()">
          <vn-avatar [name]="name" [image]="person.image" />
          @if (person.uid) {
            <a
              class="vn-plain"
              [attr.tabindex]="isOneStop() && person.uid !== stop() ? -1 : null"
              [routerLink]="'vontrelUserProfile' | address: { uid: person.uid }"
              (focus)="focused.set(person.uid)"
              >{{ name }}</a
            >
          } @else {
            {{ name }}
          }
        </li>
      }
    </ul>
  `,
  styleUrl: './vn-people.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    '(keydown.arrowdown)': 'walk($event, 1)',
    '(keydown.arrowup)': 'walk($event, -1)',
  },
})
export class VnPeople {
  private readonly application = inject(ApplicationRef);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly people = input.required<readonly ListedPerson[]>();
  /** Number of all people, for screen readers, if only the first of them are in `people`. */
  readonly total = input<number>();
  /**
   * For long lists: Tab stops at a single person, and the arrow keys move to the others. So what follows the list is just
   * one Tab away.
   */
  readonly isOneStop = input(false, { transform: booleanAttribute });

  protected readonly fullName = fullName;
  protected readonly focused = signal<string | undefined>(undefined);
  /** `uid` of the person that Tab reaches: the one who had the focus last, at first the topmost. */
  protected readonly stop = computed(() => {
    const linked = this.people().flatMap(({ uid }) => uid || []);
    const focused = this.focused();
    return focused && linked.includes(focused) ? focused : linked[0];
  });

  protected walk(event: Event, step: 1 | -1): void {
    if (this.isOneStop()) {
      event.preventDefault();
      const links = [...this.host.querySelectorAll('a')];
      links[links.indexOf(event.target as HTMLAnchorElement) + step]?.focus();
      // Render at once: Tab and Shift+Tab may be pressed before the next frame, and have to find the new stop.
      this.application.tick();
    }
  }
}
