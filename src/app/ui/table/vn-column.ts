import { Directive, TemplateRef, inject, input } from '@angular/core';

import type { Identified } from '../../core/merged';
import type { TableList } from './table-list';

/**
 * Column of `vn-table`, with the template of its cells:
 * *vnColumn="let order of orders; name: 'Total'; by: 'total'"
 */
@Directive({ selector: '[vnColumn]' })
export class VnColumn<Row extends Identified, By extends string> {
  /** The list of the table. It tells the compiler the type of a row. */
  readonly vnColumnOf = input.required<TableList<Row, By>>();
  readonly vnColumnName = input.required<string>();
  /**
   * Role of the column on narrow screens, where each row is a block. The first line contains the 'name' of the row, its
   * 'state', and its buttons ('deeds'). Each 'value' follows on a line with the name of the column, the 'id' as the
   * last one. The 'rest' is hidden until the user opens the row. If no column is a 'name', the first one is.
   */
  readonly vnColumnAs = input<'name' | 'state' | 'deeds' | 'value' | 'id' | 'rest'>('value');
  /** Field by which the column sorts the list. By default the column can't be sorted. */
  readonly vnColumnBy = input<NoInfer<By>>();
  /**
   * Text of the cells, in place of a template: a field of the row, or a function of it. A slow device renders such
   * cells in half the time.
   */
  readonly vnColumnText = input<(keyof NoInfer<Row> & string) | ((row: NoInfer<Row>) => unknown)>();
  /** For numbers that users compare. They are aligned at the end of the column. */
  readonly vnColumnIsFigure = input(false);

  readonly cell = inject<TemplateRef<{ $implicit: Row }>>(TemplateRef);

  textOf(row: Row): unknown {
    const text = this.vnColumnText();
    return typeof text === 'function' ? text(row) : text && row[text];
  }

  /** Never called: it tells the compiler the type of a row. */
  static ngTemplateContextGuard<Row extends Identified, By extends string>(
    column: VnColumn<Row, By>,
    context: unknown,
  ): context is { $implicit: Row } {
    return column !== context;
  }
}
