/*
 * Turns a shared, possibly still loading list of categories into a required select field with a
 * two-way bound id. Until the list has an answer, a loading indicator is shown below the select,
 * which then has only its blank option.
 */
import { ChangeDetectionStrategy, Component, computed, input, model } from '@angular/core';

import type { StoreCategory } from '../../../contract/store';
import type { Loading } from '../../core/loading';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnControl } from '../../ui/forms/vn-control';
import { VnField } from '../../ui/forms/vn-field';
import { VnLoading } from '../../ui/vn-loading';

/** Select field for the category of a course or product. */
@Component({
  selector: 'vn-category-field',
  imports: [TranslatePipe, VnControl, VnField, VnLoading],
  template: `
    <vn-field [label]="'PHRASE.LABEL_67' | translate">
      <select required [(vnControl)]="chosen">
        <option value=""></option>
        @for (category of categories(); track category.id) {
          <!-- The "selected" attribute is needed when the categories load after the value was set. -->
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
  /** Returns the displayed name of a category. Default: the name that the service sends. */
  readonly nameOf = input<(category: StoreCategory) => string>(({ name }) => name);
  /**
   * Id of the chosen category as a string. The empty string selects the blank option, which
   * `required` treats as missing.
   */
  readonly chosen = model.required<string>();

  /**
   * Ids become strings because the template compares them with `chosen` by `===`: a category with
   * id 7 matches '7'. The result is undefined before the first answer, which shows the loading
   * indicator, whereas an empty list hides it.
   */
  protected readonly categories = computed(() =>
    this.from()
      .answer()
      ?.map((category) => ({ id: String(category.id), name: this.nameOf()(category) })),
  );
}
