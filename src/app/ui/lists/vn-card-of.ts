import { Directive, input } from '@angular/core';

import type { Identified } from '../../core/merged';
import type { PagedList } from '../../core/paged-list';

/** Marks the template of a list's cards and types its variable: <ng-template [vnCardOf]="list" let-box> */
@Directive({ selector: 'ng-template[vnCardOf]' })
export class VnCardOf<Row extends Identified> {
  readonly vnCardOf = input.required<PagedList<Row>>();

  /** Never called: it tells the compiler the type of a row. */
  static ngTemplateContextGuard<Row extends Identified>(
    card: VnCardOf<Row>,
    context: unknown,
  ): context is { $implicit: Row } {
    return card !== context;
  }
}
