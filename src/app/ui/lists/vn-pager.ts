import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  output,
  signal,
} from '@angular/core';
import { mdiChevronDoubleLeft, mdiChevronDoubleRight, mdiChevronLeft, mdiChevronRight } from '@mdi/js';

import type { Loading } from '../../core/loading';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { focusBeside } from '../focus-beside';
import { say } from '../say';
import { VnIcon } from '../vn-icon';

export const PAGE_SIZES: readonly number[] = [10, 20, 30, 40, 50];

/** A list with pages, such as a `PagedList` or a `HeldList`. */
interface Pages {
  page(): number;
  pages(): number;
  total(): number | undefined;
  choice(): { readonly perPage: number };
  readonly loading: Loading<unknown>;
  openPage(page: number): unknown;
  resize(perPage: number): unknown;
}

/**
 * Whether a list needs a pager. Also `true` if a large page size puts all rows on one page: the user can then go back
 * to a smaller size.
 */
export const hasPages = ({ pages, total, choice }: Pages, sizes = PAGE_SIZES): boolean =>
  pages() > 1 || ((total() ?? 0) > sizes[0] && sizes.includes(choice().perPage));

/**
 * Buttons that open the pages of a list, and a select for the page size. The focus stays on them, and screen readers
 * say which page has opened.
 */
@Component({
  selector: 'vn-pager',
  imports: [TranslatePipe, VnIcon],
  templateUrl: './vn-pager.html',
  styleUrl: './vn-pager.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    '[class.kept]': 'isKept()',
    '(focusin)': 'keep($event)',
    '(focusout)': 'release($event)',
  },
})
export class VnPager {
  private readonly host = inject<ElementRef<Element>>(ElementRef).nativeElement;
  private readonly translations = inject(Translations);

  readonly list = input.required<Pages>();
  readonly sizes = input(PAGE_SIZES);
  /** Fires when another page has loaded, even if the user had to retry. */
  readonly turned = output();

  /** Page sizes to choose from. They include the initial size of the list, so that the user can return to it. */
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
  /** Page numbers shown on phones, which have less room. */
  protected readonly nearest = computed(() => this.around(3));

  /**
   * Whether the pager stays in the window, since the keyboard has reached it. A mouse button that is pressed then must
   * not move it away, or the click would be lost.
   */
  protected readonly isKept = signal(false);
  private readonly isTurning = signal(false);

  constructor() {
    effect(() => {
      const { failure, underWay } = this.list().loading;
      if (this.isTurning() && !failure() && !underWay()) {
        this.isTurning.set(false);
        this.turned.emit();
        const [page, of] = [this.translations.get('MISC.PAGE'), this.translations.get('MISC.STEP_OF')];
        say(`${page} ${this.list().page()} ${of} ${this.list().pages()}`);
      }
    });
  }

  /** Returns `count` page numbers, with the open page in the middle unless it is close to the first or last one. */
  private around(count: number): number[] {
    const pages = this.list().pages();
    const before = this.list().page() - Math.ceil(count / 2);
    const first = Math.max(0, Math.min(before, pages - count));
    return Array.from({ length: Math.min(count, pages) }, (_, index) => first + index + 1);
  }

  protected keep({ target }: Event): void {
    if ((target as Element).matches(':focus-visible')) {
      this.isKept.set(true);
    }
  }

  protected release({ relatedTarget }: FocusEvent): void {
    if (!this.host.contains(relatedTarget as Element | null)) {
      this.isKept.set(false);
    }
  }

  protected open(page: number): void {
    void this.turn(this.list().openPage(page));
  }

  protected resize(perPage: number): void {
    void this.turn(this.list().resize(perPage));
  }

  private async turn(loaded: unknown): Promise<void> {
    // If others have deleted so many items that a single page is left, the pager disappears with the focus.
    const moveFocus = focusBeside();
    this.isTurning.set(true);
    await loaded;
    await moveFocus();
  }
}
