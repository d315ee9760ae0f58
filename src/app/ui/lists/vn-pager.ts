import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { mdiChevronDoubleLeft, mdiChevronDoubleRight, mdiChevronLeft, mdiChevronRight } from '@mdi/js';

import type { Identified } from '../../core/merged';
import type { PagedList } from '../../core/paged-list';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnIcon } from '../vn-icon';

const NUMBERS = 5;
export const PAGE_SIZES = [10, 20, 30, 40, 50];

/** Leads from page to page of a list whose pages follow each other. */
@Component({
  selector: 'vn-pager',
  imports: [TranslatePipe, VnIcon],
  templateUrl: './vn-pager.html',
  styleUrl: './vn-pager.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnPager {
  readonly list = input.required<PagedList<Identified>>();
  /** Another page has come. */
  readonly turned = output();

  protected readonly sizes = PAGE_SIZES;
  protected readonly icons = {
    first: mdiChevronDoubleLeft,
    previous: mdiChevronLeft,
    next: mdiChevronRight,
    last: mdiChevronDoubleRight,
  };
  /** The open page in the middle, as far as there are pages on both sides. */
  protected readonly numbers = computed(() => {
    const pages = this.list().pages();
    const before = this.list().page() - Math.ceil(NUMBERS / 2);
    const first = Math.max(0, Math.min(before, pages - NUMBERS));
    return Array.from({ length: Math.min(NUMBERS, pages) }, (_, index) => first + index + 1);
  });

  protected open(page: number): Promise<void> {
    return this.turn(this.list().openPage(page));
  }

  protected resize(perPage: number): Promise<void> {
    return this.turn(this.list().restart({ perPage }));
  }

  private async turn(page: Promise<void>): Promise<void> {
    await page;
    // Another one may have been asked for meanwhile.
    const { failure, underWay } = this.list().loading;
    if (!failure() && !underWay()) {
      this.turned.emit();
    }
  }
}
