import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  input,
  output,
  signal,
  untracked,
} from '@angular/core';

import { nextFrame } from '../../core/next-frame';
import { PagedList } from '../../core/paged-list';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import { focusBeside } from '../focus-beside';
import { close } from '../icons';
import { VnSearchField } from '../search/vn-search-field';
import type { HeldList } from '../table/held-list';
import { VnAvatar } from '../vn-avatar';
import { VnIcon } from '../vn-icon';
import { VnLoading } from '../vn-loading';
import type { Choice } from './choice';
import { resultText, sayWhenSettled } from './saying-results';
import { showingMore } from './show-more';
import { VnNothingFound } from './vn-nothing-found';

const FIRST_CHIPS = 12;
const MORE_CHIPS = 50;
/** Debounce of the search, in milliseconds. */
const DEBOUNCE = 200;

/** List with checkboxes and a search. The chosen rows stand above it as chips, which can be removed. */
@Component({
  selector: 'vn-choice-list',
  imports: [TranslatePipe, VnAvatar, VnIcon, VnLoading, VnNothingFound, VnSearchField],
  templateUrl: './vn-choice-list.html',
  styleUrl: './vn-choice-list.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnChoiceList<Row extends Choice> {
  readonly list = input.required<PagedList<Row> | HeldList<Row>>();
  readonly chosen = input.required<readonly Row[]>();
  /** Placeholder of the search field. */
  readonly placeholder = input.required<string>();
  readonly mayChoose = input<(row: Row) => boolean>(() => true);
  /** Emits a row when the user selects or deselects it. */
  readonly toggled = output<Row>();

  protected readonly text = signal('');
  protected readonly search = signal('');
  protected readonly ids = computed(() => new Set(this.chosen().map(({ id }) => id)));
  private readonly chipsAllowed = signal(FIRST_CHIPS);
  protected readonly chips = computed(() => this.chosen().slice(0, this.chipsAllowed()));
  /**
   * The list if it loads its pages from the service. `undefined` for a `HeldList`, which has all of its rows already.
   */
  protected readonly paged = computed(() => {
    const list = this.list();
    return list instanceof PagedList ? list : undefined;
  });
  /** Whether the loaded rows don't belong to the current search yet. */
  protected readonly isAwaited = computed(() => {
    const { loading } = this.list();
    const paged = this.paged();
    const isOld = loading.failure() || (loading.underWay() && !paged?.isGrowing());
    return Boolean(isOld) || (paged !== undefined && paged.choice().search !== this.search());
  });
  /**
   * The rows to show. Until the service responds to a search, the loaded rows are filtered here, so that every letter
   * has an immediate effect.
   */
  protected readonly fitting = computed(() => {
    const text = this.search().toLowerCase();
    const rows = this.list().items();
    const isAnswer = this.paged() && !this.isAwaited();
    return new Set(isAnswer ? rows : rows.filter(({ name }) => name.toLowerCase().includes(text)));
  });

  protected readonly showMore = showingMore('.row input');
  protected readonly cross = close;

  constructor() {
    const translations = inject(Translations);
    const found = computed(() => {
      const count = this.paged()?.total() ?? this.fitting().size;
      return this.search() && !this.isAwaited() && count > 0
        ? resultText(translations, this.search(), count)
        : undefined;
    });
    sayWhenSettled(found);
    effect(() => {
      const search = this.text().trim();
      // Filter in the next frame: on a slow device, hundreds of rows would delay the typed letter.
      void nextFrame().then(() => this.search.set(search));
    });
    effect((onCleanup) => {
      const search = this.search();
      const list = this.paged();
      if (list && search !== untracked(list.choice).search) {
        const timer = setTimeout(() => void list.restart({ search }), DEBOUNCE);
        onCleanup(() => clearTimeout(timer));
      }
    });
  }

  protected remove(choice: Row): void {
    const chip = document.activeElement;
    // After the last chip, the focus moves on to the search. Beside it would be the number of chips, which is read anyway.
    const moveFocus = focusBeside(this.chosen().length > 1 ? chip : chip?.closest('.chosen'));
    this.toggled.emit(choice);
    void moveFocus();
  }

  protected showChips(): void {
    const moveFocus = focusBeside();
    this.chipsAllowed.update((chips) => chips + MORE_CHIPS);
    void moveFocus();
  }
}
