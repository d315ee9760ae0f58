import { Directive, TemplateRef, inject, input } from '@angular/core';

import type { Identified } from '../../core/merged';
import type { TableList } from './table-list';

/** A column of `vn-table`, with what stands in its cells: *vnColumn="let order of orders; name: 'Total'; by: 'total'". */
@Directive({ selector: '[vnColumn]' })
export class VnColumn<Row extends Identified, By extends string> {
  /** The table's list: it tells the compiler what a row is. */
  readonly vnColumnOf = input.required<TableList<Row, By>>();
  readonly vnColumnName = input.required<string>();
  /**
   * What it is to a row that stands by itself, as on a phone. Above all else there is what the row is called, its 'state',
   * which speaks for itself, and its 'deeds'. Each 'value' stands below with its name, the 'id' as the last. The 'rest' is
   * for those who open the row. Where no column is a 'name', the first one is.
   */
  readonly vnColumnAs = input<'name' | 'state' | 'deeds' | 'value' | 'id' | 'rest'>('value');
  /** What the list is ordered by from here. Absent: it cannot be. */
  readonly vnColumnBy = input<NoInfer<By>>();
  /**
   * For plain texts, in place of a template: a field of the row, or what is made of it. A slow device draws them in half the
   * time.
   */
  readonly vnColumnText = input<(keyof NoInfer<Row> & string) | ((row: NoInfer<Row>) => unknown)>();
  /** Numbers that one compares: they end below each other. */
  readonly vnColumnIsFigure = input(false);

  readonly cell = inject<TemplateRef<{ $implicit: Row }>>(TemplateRef);

  textOf(row: Row): unknown {
    const text = this.vnColumnText();
    return typeof text === 'function' ? text(row) : text && row[text];
  }

  /** Only the compiler asks. */
  static ngTemplateContextGuard<Row extends Identified, By extends string>(
    column: VnColumn<Row, By>,
    context: unknown,
  ): context is { $implicit: Row } {
    return column !== context;
  }
}
