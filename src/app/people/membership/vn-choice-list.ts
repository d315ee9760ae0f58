import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  input,
  output,
  signal,
  untracked,
} from '@angular/core';

import { nextFrame } from '../../core/next-frame';
import type { PagedList } from '../../core/paged-list';
import { TranslatePipe } from '../../startup/translate-pipe';
import { focusBeside } from '../../ui/focus-beside';
import { close } from '../../ui/icons';
import { showingMore } from '../../ui/lists/show-more';
import { VnNothingFound } from '../../ui/lists/vn-nothing-found';
import { VnSearchField } from '../../ui/search/vn-search-field';
import { VnAvatar } from '../../ui/vn-avatar';
import { VnIcon } from '../../ui/vn-icon';
import { VnLoading } from '../../ui/vn-loading';
import type { Choice } from './membership';

const FIRST_CHIPS = 12;
const MORE_CHIPS = 50;
/** Between two letters of somebody who types. */
const PAUSE = 200;

/** Whatever is chosen stands above, with a way to take it back; below, a list to search and to tick in. */
@Component({
  selector: 'vn-choice-list',
  imports: [TranslatePipe, VnAvatar, VnIcon, VnLoading, VnNothingFound, VnSearchField],
  templateUrl: './vn-choice-list.html',
  styleUrl: './vn-choice-list.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnChoiceList<Row extends Choice> {
  readonly list = input.required<PagedList<Row>>();
  readonly chosen = input.required<readonly Row[]>();
  /** Of the search. */
  readonly placeholder = input.required<string>();
  readonly mayChoose = input<(row: Row) => boolean>(() => true);
  /** Is to be chosen, or not any more. */
  readonly toggled = output<Row>();

  protected readonly text = signal('');
  private readonly search = signal('');
  protected readonly ids = computed(() => new Set(this.chosen().map(({ id }) => id)));
  private readonly chipsAllowed = signal(FIRST_CHIPS);
  protected readonly chips = computed(() => this.chosen().slice(0, this.chipsAllowed()));
  /** What is there does not belong to the text in the field. */
  protected readonly isAwaited = computed(() => {
    const { choice, isGrowing, loading } = this.list();
    const isOld = loading.failure() || (loading.underWay() && !isGrowing());
    return Boolean(isOld) || choice().search !== this.search();
  });
  /** Each letter shows at once, in what has come already: what does not fit is hidden until the answer is there. */
  protected readonly fitting = computed(() => {
    const text = this.search().toLowerCase();
    const rows = this.list().items();
    return new Set(this.isAwaited() ? rows.filter(({ name }) => name.toLowerCase().includes(text)) : rows);
  });

  protected readonly showMore = showingMore('.row input');
  protected readonly cross = close;

  constructor() {
    effect(() => {
      const search = this.text().trim();
      // Among hundreds, to hide what does not fit takes a slow device longer than to show the letter.
      void nextFrame().then(() => this.search.set(search));
    });
    effect((onCleanup) => {
      const search = this.search();
      const list = this.list();
      if (search !== untracked(list.choice).search) {
        const timer = setTimeout(() => void list.restart({ search }), PAUSE);
        onCleanup(() => clearTimeout(timer));
      }
    });
  }

  protected remove(choice: Row): void {
    const goOn = focusBeside();
    this.toggled.emit(choice);
    void goOn();
  }

  protected showChips(): void {
    const goOn = focusBeside();
    this.chipsAllowed.update((chips) => chips + MORE_CHIPS);
    void goOn();
  }
}
