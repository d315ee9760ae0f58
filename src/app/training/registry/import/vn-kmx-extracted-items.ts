import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';

import { HeldList } from '../../../ui/table/held-list';
import { VnColumn } from '../../../ui/table/vn-column';
import { VnTable } from '../../../ui/table/vn-table';
import type { Column, Texts } from './review';
import { SheetImport } from './sheet-import';

const PER_PAGE = 10;

/** What a sheet would bring, change or take away, in the columns that the service names. */
@Component({
  selector: 'vn-kmx-extracted-items',
  imports: [VnColumn, VnTable],
  template: `
    <vn-table [label]="label()" [list]="list()">
      @for (column of columns(); track column.model) {
        @let isFirstName = $index === 1 && column.model === 'first_name';
        <ng-container
          *vnColumn="let row of list(); name: column.label; named: isFirstName ? 'joined' : 'everywhere'"
          >{{ row.texts[column.model] }}</ng-container
        >
      }
    </vn-table>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnKmxExtractedItems {
  private readonly reading = inject(SheetImport).reading;

  readonly label = input.required<string>();
  readonly columns = input.required<readonly Column[]>();
  readonly items = input.required<readonly Texts[]>();

  protected readonly list = computed(() => {
    const rows = this.items().map((texts, id) => ({ id, texts, name: texts['first_name'] ?? '' }));
    return new HeldList(this.reading, () => rows, { perPage: PER_PAGE, by: 'name', order: 'asc' });
  });
}
