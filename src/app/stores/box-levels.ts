import { Signal, computed, inject, signal } from '@angular/core';

import type { BoxAncestor, ContextRow, OxelRow } from '../../contract/boxes';
import { PagedList } from '../core/paged-list';
import { BoxesService } from './boxes-service';

/**
 * An Oxel or context, with the fields that it has everywhere: in lists, as the open box, and in the path above another
 * box. The user's rights in it may be missing.
 */
export type AnyBox = Pick<BoxAncestor, 'id' | 'name' | 'icon' | 'image' | 'placetype'> &
  Partial<Pick<BoxAncestor, 'edit' | 'isCourseAdmin'>>;

/** An `AnyBox` in a list. For a context, includes the box above it and its depth. */
export type ListedBox = AnyBox & Partial<Pick<ContextRow, 'parentid' | 'parentname' | 'Level'>>;

const OXELS_PER_PAGE = 15;

/** Browses the tree of boxes one level at a time: first the user's Oxels, then the contexts of each box. */
export class BoxLevels {
  private readonly boxesService = inject(BoxesService);

  protected readonly oxels = new PagedList<OxelRow>(
    // A search isn't sent as browsing: the service could ignore its text.
    (query) =>
      this.boxesService.getPlaces(query, {
        per_page: query.perPage,
        ...(!query.search && { from: 'explore' }),
      }),
    { order: 'savedorder', perPage: OXELS_PER_PAGE },
  );
  protected readonly contexts: PagedList<ContextRow>;
  protected readonly steps = signal<readonly AnyBox[]>([]);

  /** The boxes from the Oxel down to the current one. Empty at the top level, which lists the Oxels. */
  readonly path = this.steps.asReadonly();
  /** The Oxel that contains the current box. At the top level, the last one visited. */
  readonly oxel = signal<AnyBox | undefined>(undefined);
  /** Text of the search field. The search starts only when `search` is called. */
  readonly text = signal('');

  readonly box = computed(() => this.path().at(-1));
  readonly list: Signal<PagedList<OxelRow> | PagedList<ContextRow>> = computed(() =>
    this.box() ? this.contexts : this.oxels,
  );
  readonly isSearching = computed(() => this.list().choice().search !== '');
  readonly rows = computed<readonly ListedBox[]>(() => {
    const rows: readonly ListedBox[] = this.list().items();
    const oxel = this.oxel();
    // The list of Oxels marks the last visited one. Add it if its page of the list hasn't been loaded yet.
    const isMissing =
      !this.box() && oxel && !this.isSearching() && this.list().loading.answer() && !rows.some(isBox(oxel));
    return isMissing ? [...rows, oxel] : rows;
  });

  constructor(
    contextsPerPage: number,
    private readonly shortestSearch: number,
  ) {
    this.contexts = new PagedList((query) => this.boxesService.getBoxes(this.box()!.id, query), {
      order: 'datefirst',
      perPage: contextsPerPage,
    });
  }

  goUp(): void {
    this.show(this.path().slice(0, -1));
  }

  search(): void {
    const search = this.text().trim();
    if (search.length >= this.shortestSearch) {
      void this.list().restart({ search, subLevels: true, order: this.box() ? 'datefirst' : 'datelast' });
    } else if (!search && this.isSearching()) {
      void this.list().reset();
    }
  }

  show(path: readonly AnyBox[]): void {
    this.text.set('');
    this.contexts.clear();
    if (this.oxels.choice().search) {
      this.oxels.clear();
    }
    this.steps.set(path);
    if (path[0]?.placetype === 'place') {
      this.oxel.set(path[0]);
    }
    // The contexts were just cleared. The Oxels loaded before stay visible until the latest ones have arrived.
    void this.list().refresh(true);
  }
}

export const isBox =
  ({ id }: Pick<AnyBox, 'id'>) =>
  (other: Pick<AnyBox, 'id'>): boolean =>
    id === other.id;
