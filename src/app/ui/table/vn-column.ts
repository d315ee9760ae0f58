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
   * Position of the cell in a narrow table, where each row is a block:
   * - 'name', 'state' and 'deeds' (buttons): in the first line
   * - 'value': below, in a line with the name of the column
   * - 'id': like 'value', but in the last line
   * - 'rest': like 'value', but hidden until the user opens the row
   *
   * If no column is a 'name', the first column is.
   */
  readonly vnColumnAs = input<'name' | 'state' | 'deeds' | 'value' | 'id' | 'rest'>('value');
  /**
   * Field by which the list is sorted when the user clicks the column header. Without it, the column can't be sorted.
   */
  readonly vnColumnBy = input<NoInfer<By>>();
  /**
   * Text of the cells, in place of a template: a field of the row, or a function of it. A slow device renders such
   * cells in half the time.
   */
  readonly vnColumnText = input<(keyof NoInfer<Row> & string) | ((row: NoInfer<Row>) => unknown)>();
  /** Whether the column contains numbers that users compare. They are aligned at the end of the column. */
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
