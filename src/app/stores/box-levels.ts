import { Signal, computed, inject, signal } from '@angular/core';

import type { BoxAncestor, BoxBase, ContextRow, OxelRow } from '../../contract/boxes';
import { sameId } from '../core/ids';
import { PagedList } from '../core/paged-list';
import { BoxesService } from './boxes-service';

/** What lists, the open box and the way to a box all tell of a box. What one may do there is not always known. */
export type Place = Pick<BoxAncestor, 'id' | 'name' | 'icon' | 'image' | 'placetype'> &
  Partial<
    Pick<BoxAncestor, 'edit' | 'isCourseAdmin'> &
      Pick<BoxBase, 'canWrite' | 'used_members' | 'allowed_members'>
  >;

/** A context also tells what it stands in, and how deep. */
export type PlaceRow = Place & Partial<Pick<ContextRow, 'parentid' | 'parentname' | 'Level'>>;

const OXELS = 15;

/** The tree of spaces, one level at a time: the user's Oxels first, then what each box holds. */
export class BoxLevels {
  private readonly boxesService = inject(BoxesService);

  protected readonly oxels = new PagedList<OxelRow>(
    (query) => this.boxesService.getPlaces(query, { per_page: query.perPage, from: 'explore' }),
    { order: 'savedorder', perPage: OXELS },
  );
  protected readonly contexts: PagedList<ContextRow>;
  protected readonly steps = signal<readonly Place[]>([]);

  /** From the Oxel down to the box in view; empty where the Oxels themselves are. */
  readonly path = this.steps.asReadonly();
  /** The Oxel that one is in, or came from. */
  readonly oxel = signal<Place | undefined>(undefined);
  /** Nothing is searched while it is being typed. */
  readonly text = signal('');

  readonly box = computed(() => this.path().at(-1));
  readonly list: Signal<PagedList<OxelRow> | PagedList<ContextRow>> = computed(() =>
    this.box() ? this.contexts : this.oxels,
  );
  readonly isSearching = computed(() => this.list().choice().search !== '');
  readonly rows = computed<readonly PlaceRow[]>(() => {
    const rows: readonly PlaceRow[] = this.list().items();
    const oxel = this.oxel();
    // One's own Oxel may stand on a page that has not come yet.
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

  show(path: readonly Place[]): void {
    this.text.set('');
    this.contexts.clear();
    if (this.oxels.choice().search) {
      this.oxels.clear();
    }
    this.steps.set(path);
    if (path[0]?.placetype === 'place') {
      this.oxel.set(path[0]);
    }
    if (!this.list().loading.answer()) {
      void this.list().restart();
    }
  }
}

export const isBox =
  ({ id }: Pick<Place, 'id'>) =>
  (other: Pick<Place, 'id'>): boolean =>
    sameId(id, other.id);
