import { ChangeDetectionStrategy, Component, computed, input, model } from '@angular/core';

import type { StoreCategory } from '../../../contract/store';
import type { Loading } from '../../core/loading';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnControl } from '../../ui/forms/vn-control';
import { VnField } from '../../ui/forms/vn-field';
import { VnLoading } from '../../ui/vn-loading';

/** Under which category something is offered. */
@Component({
  selector: 'vn-category-field',
  imports: [TranslatePipe, VnControl, VnField, VnLoading],
  template: `
    <vn-field [label]="'PHRASE.LABEL_67' | translate">
      <select required [(vnControl)]="chosen">
        <option value=""></option>
        @for (category of categories(); track category.id) {
          <!-- They may come after what was chosen before. -->
          <option [value]="category.id" [selected]="category.id === chosen()">{{ category.name }}</option>
        }
      </select>
    </vn-field>
    @if (!categories()) {
      <vn-loading class="line" [of]="from()" />
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 1rem;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnCategoryField {
  readonly from = input.required<Loading<readonly StoreCategory[]>>();
  /** What each is called, where the service doesn't know the words for it. */
  readonly nameOf = input<(category: StoreCategory) => string>(({ name }) => name);
  readonly chosen = model.required<string>();

  protected readonly categories = computed(() =>
    this.from()
      .answer()
      ?.map((category) => ({ id: String(category.id), name: this.nameOf()(category) })),
  );
}
