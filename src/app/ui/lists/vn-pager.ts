import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  input,
  linkedSignal,
  output,
  signal,
} from '@angular/core';
import { mdiChevronDoubleLeft, mdiChevronDoubleRight, mdiChevronLeft, mdiChevronRight } from '@mdi/js';

import type { Loading } from '../../core/loading';
import { TranslatePipe } from '../../startup/translate-pipe';
import { VnIcon } from '../vn-icon';

export const PAGE_SIZES: readonly number[] = [10, 20, 30, 40, 50];

/** A list in pages, whoever makes them. */
interface Pages {
  page(): number;
  pages(): number;
  total(): number | undefined;
  choice(): { readonly perPage: number };
  readonly loading: Loading<unknown>;
  openPage(page: number): unknown;
  resize(perPage: number): unknown;
}

/** Whether a list needs a pager. Whoever has chosen pages that hold all finds the way back to smaller ones. */
export const hasPages = ({ pages, total, choice }: Pages, sizes = PAGE_SIZES): boolean =>
  pages() > 1 || ((total() ?? 0) > sizes[0] && sizes.includes(choice().perPage));

/** Leads from page to page of a list whose pages follow each other. */
@Component({
  selector: 'vn-pager',
  imports: [TranslatePipe, VnIcon],
  templateUrl: './vn-pager.html',
  styleUrl: './vn-pager.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnPager {
  readonly list = input.required<Pages>();
  /** How long its pages may be. */
  readonly sizes = input(PAGE_SIZES);
  /** Another page has come, perhaps only when it was asked for again. */
  readonly turned = output();

  /** With the one that the list began with, to which there is a way back. */
  protected readonly offered = linkedSignal<number, readonly number[]>({
    source: () => this.list().choice().perPage,
    computation: (perPage, before) =>
      [...new Set([...(before?.value ?? this.sizes()), perPage])].sort((one, other) => one - other),
  });
  protected readonly icons = {
    first: mdiChevronDoubleLeft,
    previous: mdiChevronLeft,
    next: mdiChevronRight,
    last: mdiChevronDoubleRight,
  };
  protected readonly numbers = computed(() => this.around(5));
  /** The page numbers that a phone has room for. */
  protected readonly nearest = computed(() => this.around(3));

  private readonly isTurning = signal(false);

  constructor() {
    effect(() => {
      const { failure, underWay } = this.list().loading;
      if (this.isTurning() && !failure() && !underWay()) {
        this.isTurning.set(false);
        this.turned.emit();
      }
    });
  }

  /** The open page in the middle, as far as there are pages on both sides. */
  private around(numbers: number): number[] {
    const pages = this.list().pages();
    const before = this.list().page() - Math.ceil(numbers / 2);
    const first = Math.max(0, Math.min(before, pages - numbers));
    return Array.from({ length: Math.min(numbers, pages) }, (_, index) => first + index + 1);
  }

  protected open(page: number): void {
    void this.list().openPage(page);
    this.isTurning.set(true);
  }

  protected resize(perPage: number): void {
    void this.list().resize(perPage);
    this.isTurning.set(true);
  }
}
