import { ChangeDetectionStrategy, Component, booleanAttribute, computed, input, signal } from '@angular/core';

import type { Group } from '../../../contract/groups';
import { TranslatePipe } from '../../startup/translate-pipe';
import { focusBeside } from '../../ui/focus-beside';

/**
 * Number of groups shown before the user expands the list. If there is just one more, it is shown as well, since the
 * button would take as much room.
 */
const SHOWN_AT_FIRST = 8;

/** Names of groups side by side, without links. */
@Component({
  selector: 'vn-group-names',
  imports: [TranslatePipe],
  template: `
    <ul [attr.tabindex]="inOneLine() ? 0 : null" [class.line]="inOneLine()">
      @for (group of shown(); track group.id) {
        <li>{{ group.name }}</li>
      }
      @if (shown().length < groups().length) {
        <li>
          <button type="button" class="vn-plain" (click)="showAll()">
            +{{ groups().length - shown().length }}
            <span class="vn-unseen">{{ 'MISC.ALL' | translate }}</span>
          </button>
        </li>
      }
    </ul>
  `,
  styles: `
    @use 'sideways' as *;

    ul {
      display: flex;
      flex-wrap: wrap;
      gap: 0.375rem;
      margin: 0;
      padding: 0;
      list-style: none;
    }

    .line {
      flex-wrap: nowrap;

      @include fading;

      li {
        flex: none;
      }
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

  /** Whether the names scroll horizontally instead of wrapping, so that they don't push down the content below. */
  readonly inOneLine = input(false, { transform: booleanAttribute });

  private readonly isWhole = signal(false);
  protected readonly shown = computed(() => {
    const groups = this.groups();
    const isShort = this.isWhole() || groups.length <= SHOWN_AT_FIRST + 1;
    return isShort ? groups : groups.slice(0, SHOWN_AT_FIRST);
  });

  /** Shows all groups. The pressed button disappears, so the focus moves to the group before it. */
  protected showAll(): void {
    const restoreFocus = focusBeside();
    this.isWhole.set(true);
    void restoreFocus();
  }
}
