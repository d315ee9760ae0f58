import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';

import type { Member } from '../../../contract/people';
import { VnAvatar } from '../../ui/vn-avatar';

/**
 * Pictures of the first few people, and the number of all others. To make them clickable, put this into a link or a
 * button.
 */
@Component({
  selector: 'vn-faces',
  imports: [VnAvatar],
  template: `
    @for (person of people(); track person.idu) {
      <vn-avatar [name]="person.name" [image]="person.image" [title]="person.name" />
    }
    @if (others() > 0) {
      <span>+{{ others() }}</span>
    }
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
    }

    vn-avatar {
      border: 2px solid var(--mat-sys-surface-container-lowest);
      font-size: 0.75rem;

      &:not(:first-child) {
        margin-left: -0.5rem;
      }
    }

    span {
      margin-left: 0.375rem;
      font: var(--mat-sys-label-large);
      color: var(--mat-sys-on-surface-variant);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnFaces {
  readonly people = input.required<readonly Pick<Member, 'idu' | 'name' | 'image'>[]>();
  /** Absent if these are all people. */
  readonly total = input<number>();

  protected readonly others = computed(() => (this.total() ?? 0) - this.people().length);
}
