import { Directive, TemplateRef, inject, input } from '@angular/core';

import type { Identified } from '../../core/merged';
import type { TableList } from './table-list';

/** Content that a row of `vn-table` shows when the user opens it: *vnDetail="let order of orders" */
@Directive({ selector: '[vnDetail]' })
export class VnDetail<Row extends Identified> {
  readonly vnDetailOf = input.required<TableList<Row>>();

  readonly detail = inject<TemplateRef<{ $implicit: Row }>>(TemplateRef);

  /** Never called: it tells the compiler the type of a row. */
  static ngTemplateContextGuard<Row extends Identified>(
    detail: VnDetail<Row>,
    context: unknown,
  ): context is { $implicit: Row } {
    return detail !== context;
  }
}
