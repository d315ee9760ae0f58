import { Directive, TemplateRef, inject, input } from '@angular/core';

import type { Identified } from '../../core/merged';
import type { TableList } from './table-list';

/**
 * Rows of `vn-table` that are headings of the rows below them, across all columns:
 * *vnHeading="let row of rows; when: isGroup"
 */
@Directive({ selector: '[vnHeading]' })
export class VnHeading<Row extends Identified> {
  readonly vnHeadingOf = input.required<TableList<Row>>();
  readonly vnHeadingWhen = input.required<(row: NoInfer<Row>) => boolean>();

  readonly cell = inject<TemplateRef<{ $implicit: Row }>>(TemplateRef);

  /** Never called: it tells the compiler the type of a row. */
  static ngTemplateContextGuard<Row extends Identified>(
    heading: VnHeading<Row>,
    context: unknown,
  ): context is { $implicit: Row } {
    return heading !== context;
  }
}
