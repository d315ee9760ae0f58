import { Directive, input } from '@angular/core';

import type { Identified } from '../../core/merged';
import type { PagedList } from '../../core/paged-list';

/** Marks the template of a list's cards, so that it knows what it draws: <ng-template [vnCardOf]="list" let-box>. */
@Directive({ selector: 'ng-template[vnCardOf]' })
export class VnCardOf<Row extends Identified> {
  readonly vnCardOf = input.required<PagedList<Row>>();

  /** Only the compiler asks: it learns what a row is. */
  static ngTemplateContextGuard<Row extends Identified>(
    card: VnCardOf<Row>,
    context: unknown,
  ): context is { $implicit: Row } {
    return card !== context;
  }
}
