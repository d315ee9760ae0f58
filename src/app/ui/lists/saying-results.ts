import { ElementRef, afterEveryRender, effect, inject, signal } from '@angular/core';

import { changesIn } from '../../core/merge-changes';
import type { Identified } from '../../core/merged';
import { ListChoice, PagedList } from '../../core/paged-list';
import { Translations } from '../../startup/translations';
import { say } from '../say';
import type { TableList } from '../table/table-list';

/** Milliseconds without a change after which a list counts as settled. Most people type their next letter sooner. */
const SETTLED = 1000;

/**
 * Lets screen readers say a text of the component that calls this, as soon as it has stayed the same for a while. `tell`
 * replaces `say`.
 */
export function sayWhenSettled(getText: () => string | undefined, tell: (text: string) => void = say): void {
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  // Angular also creates projected components that their parent doesn't show, such as "Nothing found" below full lists.
  const isOnPage = signal(false);
  afterEveryRender(() => isOnPage.set(host.isConnected));
  effect((onCleanup) => {
    const text = isOnPage() ? getText() : undefined;
    if (text) {
      const timer = setTimeout(() => tell(text), SETTLED);
      onCleanup(() => clearTimeout(timer));
    }
  });
}

/** Describes how many items a search or a filter has found, such as "Results for “pasta”: 12". */
export const resultText = (translations: Translations, search: string, count: number | string): string =>
  `${search ? `${translations.get('MISC.RESULTS_FOR')} “${search}”` : translations.get('MISC.ITEMS')}: ${count}`;

/** The part of the user's choice that decides which items are in the list. */
const narrowing = ({ search, subLevels, filters = {}, of = {} }: ListChoice) => ({
  search,
  subLevels,
  filters,
  of,
});

/**
 * Lets screen readers say how many items are left after the user has searched or filtered a list, and by which column
 * it is sorted. If nothing is left, `vn-nothing-found` says so. `nameOf` returns the name of a column.
 */
export function sayingResults<Row extends Identified>(
  shown: () => TableList<Row>,
  nameOf: (by: string) => string | undefined = () => undefined,
): void {
  const translations = inject(Translations);
  /** The user's choice that was last said. `undefined` if the list was emptied, to show other items. */
  let known: ListChoice | undefined;
  let knownList: TableList<Row> | undefined;
  let isLoaded = false;

  sayWhenSettled(
    () => {
      const list = shown();
      const { answer, failure, underWay } = list.loading;
      const choice = list.choice();
      if (list !== knownList) {
        // The page has just opened, and its name is said.
        [known, knownList] = [choice, list];
      } else if (isLoaded && answer() === undefined) {
        known = undefined;
      }
      isLoaded = answer() !== undefined;
      if (underWay() || failure() || choice === known) {
        return undefined;
      }
      if (!known || changesIn(narrowing(known), narrowing(choice))) {
        const isNarrowed = list instanceof PagedList ? list.isNarrowed() : choice.search !== '';
        const { length } = list.items();
        const isPart = list instanceof PagedList && list.hasMore();
        const count = list.total() ?? (isPart ? `${length}+` : length);
        return length === 0 && isNarrowed ? undefined : resultText(translations, choice.search, count);
      }
      const name = nameOf(choice.by);
      const isSorted = known.by !== choice.by || known.order !== choice.order;
      const order = choice.order === 'desc' ? 'MISC.DESCENDING' : 'MISC.ASCENDING';
      return name && isSorted ? `${name}: ${translations.get(order)}` : undefined;
    },
    (text) => {
      say(text);
      known = shown().choice();
    },
  );
}
