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
   * Where the name is seen. A phone shows it beside each value, unless that speaks for itself: a date, a state. What is
   * 'joined' stands there in one line with the first column, as a name does with its surname.
   */
  readonly vnColumnNamed = input<'everywhere' | 'above' | 'nowhere' | 'joined'>('everywhere');
  /** What the list is ordered by from here. Absent: it cannot be. */
  readonly vnColumnBy = input<NoInfer<By>>();
  /**
   * For plain texts, in place of a template: a field of the row, or what is made of it. A slow device draws them in half the
   * time.
   */
  readonly vnColumnText = input<(keyof NoInfer<Row> & string) | ((row: NoInfer<Row>) => unknown)>();
  /** Numbers that one compares: they stand below each other, also on a phone. */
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
