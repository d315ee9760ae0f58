import { computed, effect, inject, untracked } from '@angular/core';
import type { Params } from '@angular/router';

import type { Identified } from './merged';
import { OpenPage } from './open-page';
import { ListChoice, PagedList, isOrder } from './paged-list';

const MOST_PER_PAGE = 150;
/** Value in the URL for a filter that is on by default, but was removed by the user. */
const TAKEN_AWAY = 'no';

/**
 * Loads `list`, and keeps its search, order, filters and page in the URL. A reload and the browser's Back button
 * restore them.
 */
export function keepChoiceInAddress(
  list: PagedList<Identified>,
  /** Id of the tab that contains the list. While another tab is open, the URL doesn't concern the list. */
  tab = inject(OpenPage).tab()?.id ?? '',
  /**
   * Returns query parameters of the page that also determine the rows, such as the category of the documents. If they
   * change, the list is cleared and loaded again.
   */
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
        // Loading more rows isn't a navigation: replace the history entry, so that Back leaves the page at once.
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

/**
 * The search, order, filters, page and page size of a list as query parameters. `null` removes a parameter whose value
 * is the default.
 */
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
      list.filterNames.map((name) => {
        const value = filters[name] ?? '';
        return [name, value === (list.firstFilters[name] ?? '') ? null : value || TAKEN_AWAY];
      }),
    ),
  };
}
