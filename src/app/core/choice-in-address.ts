import { computed, effect, inject, untracked } from '@angular/core';
import type { Params } from '@angular/router';

import type { Identified } from './merged';
import { OpenPage } from './open-page';
import { ListChoice, PagedList, isOrder } from './paged-list';

const MOST_PER_PAGE = 150;
/** Stands for a filter that was there at first. */
const TAKEN_AWAY = 'no';

/**
 * Begins the list of a page with what its address asks for, and puts there what the user chooses from then on: a reload
 * shows the same, and the browser's way back leads to the former choice. Where the page has tabs, `tab` is that of the
 * list: the address of another one says nothing of it. `of` names what the list belongs to, if that is chosen on the page
 * as well: another such thing has a list of its own, and whatever is told of a list names it.
 */
export function keepChoiceInAddress(
  list: PagedList<Identified>,
  tab = inject(OpenPage).tab()?.id ?? '',
  of: () => Params = () => ({}),
): void {
  const openPage = inject(OpenPage);
  const isShown = () => (openPage.tab()?.id ?? '') === tab;
  const chosen = () => writeChoice(list);
  const open = () => {
    const query = isShown() ? openPage.query() : {};
    void list.open(readChoice(query, list), Math.max(1, Math.floor(Number(query['page'])) || 1));
  };

  const owner = computed(() => JSON.stringify(of()));
  let shownOwner = owner();
  open();
  effect(() => {
    openPage.visit();
    const isOther = owner() !== shownOwner;
    shownOwner = owner();
    untracked(() => {
      if (isOther) {
        list.clear();
      }
      if (isOther || (isShown() && !openPage.says(chosen()))) {
        open();
      }
    });
  });
  effect(() => {
    const query = chosen();
    untracked(() => {
      if (isShown() && !openPage.says(query)) {
        // Nobody has left anything when more is shown: the way back leads past that.
        void openPage.want({ ...query, ...of() }, { replaceUrl: list.isGrowing() });
      }
    });
  });
}

function readChoice(
  query: Params,
  { filterNames, firstFilters }: PagedList<Identified>,
): Partial<ListChoice> {
  const { q, by, order = '', deeper, size } = query as Record<string, string | undefined>;
  const filters = filterNames.flatMap((name) => {
    const first = firstFilters[name];
    const value = query[name] || first;
    return value && !(first && value === TAKEN_AWAY) ? [[name, String(value)]] : [];
  });
  return {
    ...(q && { search: q }),
    ...(by && { by }),
    ...(isOrder(order) && { order }),
    ...(deeper && { subLevels: deeper === 'yes' }),
    ...(Number(size) >= 1 && { perPage: Math.min(Math.floor(Number(size)), MOST_PER_PAGE) }),
    filters: filters.length > 0 ? Object.fromEntries(filters) : undefined,
  };
}

/** With `null` for all that is as it was at first. */
function writeChoice(list: PagedList<Identified>): Params {
  const { search, by, order, subLevels, perPage } = list.chosen();
  const { filters = {} } = list.choice();
  const page = list.chosenPage();
  return {
    q: search || null,
    by: by || null,
    order: order ?? null,
    deeper: subLevels === undefined ? null : subLevels ? 'yes' : 'no',
    size: perPage ?? null,
    page: page > 1 ? page : null,
    ...Object.fromEntries(
      list.filterNames.map((name) => [
        name,
        filters[name] === list.firstFilters[name] ? null : (filters[name] ?? TAKEN_AWAY),
      ]),
    ),
  };
}
