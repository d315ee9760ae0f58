import { ChangeDetectionStrategy, Component, input } from '@angular/core';

import type { Group } from '../../../contract/groups';

/** Groups side by side, only to be read. */
@Component({
  selector: 'vn-group-names',
  template: `
    <ul>
      @for (group of groups(); track group.id) {
        <li>{{ group.name }}</li>
      }
    </ul>
  `,
  styles: `
    ul {
      display: flex;
      flex-wrap: wrap;
      gap: 0.375rem;
      margin: 0;
      padding: 0;
      list-style: none;
    }

    li {
      padding: 0.25rem 0.75rem;
      border-radius: var(--mat-sys-corner-full);
      font: var(--mat-sys-label-large);
      overflow-wrap: anywhere;
      background: var(--vn-brand-tint);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnGroupNames {
  readonly groups = input.required<readonly Pick<Group, 'id' | 'name'>[]>();
}
