/*
 * Turns the extracted rows into a paged table, sorted by `first_name`, which is also where a thing
 * has its title. The columns come from the review, and each gets a function that finds and formats
 * its text in a row. Both are computed from the inputs, so a new review updates the table.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';

import { Translations } from '../../../startup/translations';
import { HeldList } from '../../../ui/table/held-list';
import { VnColumn } from '../../../ui/table/vn-column';
import { VnTable } from '../../../ui/table/vn-table';
import { dayText } from '../../../ui/text/day-pipe';
import type { ItemColumn } from '../item-columns';
import type { Texts } from './review';
import { SheetImport } from './sheet-import';

const PER_PAGE = 10;

/** Table of the people or things that an import adds, changes or removes. */
@Component({
  selector: 'vn-kmx-extracted-items',
  imports: [VnColumn, VnTable],
  template: `
    <vn-table isWide [label]="label()" [list]="list">
      @for (column of shown(); track column.model) {
        <ng-container
          *vnColumn="
            let row of list;
            name: column.label;
            as: $first || column.isJoined ? 'name' : 'value';
            text: column.text
          "
        />
      }
    </vn-table>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnKmxExtractedItems {
  private readonly lang = inject(Translations).lang;
  private readonly reading = inject(SheetImport).reading;

  readonly label = input.required<string>();
  readonly columns = input.required<readonly ItemColumn[]>();
  readonly items = input.required<readonly Texts[]>();

  /** Sorted without `localeCompare`, which is slow for thousands of names. */
  private readonly rows = computed(() =>
    this.items()
      .map((texts, id) => ({ id, texts, name: texts['first_name'] ?? '' }))
      .sort((one, other) => (one.name < other.name ? -1 : Number(one.name > other.name))),
  );
  protected readonly shown = computed(() =>
    this.columns().map((column) => ({
      ...column,
      // Picks the field named by `column.model` from the row, for example `texts['tax_code']`.
      // Reading `lang()` here lets days follow a change of language.
      text: ({ texts: { [column.model]: text } }: { texts: Texts }) =>
        column.isDay ? dayText(text, this.lang()) : text,
    })),
  );
  /**
   * Has to stay below `reading` and `rows`, since fields are initialized in order.
   */
  protected readonly list = new HeldList(this.reading, this.rows, { perPage: PER_PAGE });
}
