import { NgTemplateOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  TemplateRef,
  booleanAttribute,
  inject,
  input,
  output,
} from '@angular/core';
import { mdiCheckCircle, mdiChevronRight } from '@mdi/js';

import type { ListChoice } from '../../core/paged-list';
import { TranslatePipe } from '../../startup/translate-pipe';
import { Translations } from '../../startup/translations';
import type { AnyBox, BoxLevels, ListedBox } from '../../stores/box-levels';
import { say } from '../say';
import { VnAvatar } from '../vn-avatar';
import { VnIcon } from '../vn-icon';
import { VnLoading } from '../vn-loading';
import { resultText, sayWhenSettled } from './saying-results';
import { showingMore } from './show-more';
import { VnNothingFound } from './vn-nothing-found';

/**
 * List of the boxes on one level of their tree, or of those that a search has found. If the level has none, it shows the
 * projected content instead. Content with the attribute `otherWay` appears if they can't be loaded.
 */
@Component({
  selector: 'vn-place-list',
  imports: [NgTemplateOutlet, TranslatePipe, VnAvatar, VnIcon, VnLoading, VnNothingFound],
  templateUrl: './vn-place-list.html',
  styleUrl: './vn-place-list.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnPlaceList {
  readonly levels = input.required<BoxLevels>();
  /** Additional CSS classes for the rows of Oxels and contexts, by which guided tours find them. */
  readonly rowClasses = input<Partial<Record<AnyBox['placetype'], string>>>({});
  /**
   * Whether a click selects an Oxel instead of opening it. A check then marks the selected Oxel; the arrow, which
   * stands for opening, stays only on contexts.
   */
  readonly marksOxels = input(false, { transform: booleanAttribute });
  /** Template for the end of a row, in place of the arrow. */
  readonly rowEnd = input<TemplateRef<{ $implicit: ListedBox }>>();
  /** Whether there is content with the attribute `otherWay`. */
  readonly hasOtherWay = input(false);
  readonly chosen = output<ListedBox>();
  /** Emits when the user clears the search, which has found nothing. */
  readonly cleared = output();

  protected readonly showMore = showingMore('.row');
  protected readonly awaited = Array(6);
  protected readonly icons = { down: mdiChevronRight, marked: mdiCheckCircle };

  constructor() {
    const translations = inject(Translations);
    /** The search whose results were last said. What others change in them later isn't announced. */
    let told: ListChoice | undefined;
    sayWhenSettled(
      () => {
        const [list, { length }] = [this.levels().list(), this.levels().rows()];
        const choice = list.choice();
        // Don't take the total of the service: a context that is to be moved isn't among its own destinations.
        return choice.search && choice !== told && list.isShown() && length > 0
          ? resultText(translations, choice.search, list.hasMore() ? `${length}+` : length)
          : undefined;
      },
      (text) => {
        say(text);
        told = this.levels().list().choice();
      },
    );
  }
}
