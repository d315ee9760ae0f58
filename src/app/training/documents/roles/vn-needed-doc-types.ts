/*
 * Shows the first names of a list of doc types, with a button that unfolds the others and folds
 * them again. The visible names and the button's number are both derived from the input list.
 */
import { ChangeDetectionStrategy, Component, computed, input, linkedSignal } from '@angular/core';
import { mdiChevronUp } from '@mdi/js';

import type { NamedDocType } from '../../../../contract/training';
import { TranslatePipe } from '../../../startup/translate-pipe';
import { VnIcon } from '../../../ui/vn-icon';

const MAX_COLLAPSED = 3;

/**
 * Names of doc types in a table cell. Only the first few are visible until the user asks for the others, so that rows
 * stay low.
 */
@Component({
  selector: 'vn-needed-doc-types',
  imports: [TranslatePipe, VnIcon],
  template: `
    @for (type of shown(); track type.id) {
      <span>{{ type.title }}</span>
    }
    @if (others() > 0) {
      <button
        type="button"
        class="vn-plain"
        [attr.aria-expanded]="isWhole()"
        [attr.aria-label]="'+' + others() + ' ' + ('TRAINING.DOC_TYPES' | translate)"
        (click)="isWhole.set(!isWhole())"
      >
        @if (isWhole()) {
          <vn-icon [path]="fold" />
        } @else {
          +{{ others() }}
        }
      </button>
    }
  `,
  styleUrl: './vn-needed-doc-types.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnNeededDocTypes {
  readonly types = input.required<readonly NamedDocType[]>();

  /**
   * Folds the cell again whenever it receives a new list, while clicks can still set it in
   * between.
   */
  protected readonly isWhole = linkedSignal({ source: this.types, computation: () => false });
  protected readonly shown = computed(() =>
    this.isWhole() ? this.types() : this.types().slice(0, MAX_COLLAPSED),
  );
  /**
   * With 5 types, 3 are shown and the button says "+2". With 3 types this is 0, and with 1 it is
   * -2: neither shows a button.
   */
  protected readonly others = computed(() => this.types().length - MAX_COLLAPSED);
  protected readonly fold = mdiChevronUp;
}
