import { Injectable, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';

import type { BoxAncestor, ContextRow, OxelRow } from '../../../contract/records';
import { BoxSyncService } from '../../core/box-sync-service';
import { sameId } from '../../core/ids';
import { Loading } from '../../core/loading';
import { OpenBox, hasCreatePermission, rootBox } from '../../core/open-box';
import { PagedList } from '../../core/paged-list';
import { BoxesService } from '../../stores/boxes-service';
import { BoxRow, BoxesSynchronizer } from '../../stores/boxes-synchronizer';
import { ScenarioSrv } from '../../stores/scenario-srv';

/** What lists, the open box and the way to a box all tell of a box. */
export type Place = Omit<BoxAncestor, 'Level'>;

/** A context also tells what it stands in. */
type Row = Place & Partial<Pick<ContextRow, 'parentid' | 'parentname'>>;

const OXELS = 15;
const CONTEXTS = 10;
const SHORTEST_SEARCH = 3;

/** Where one is looking around among Oxels and contexts, while another box may be open. */
@Injectable()
export class Exploration {
  private readonly boxSyncService = inject(BoxSyncService);
  private readonly boxesService = inject(BoxesService);
  private readonly scenarioSrv = inject(ScenarioSrv);

  private readonly oxels = new PagedList<OxelRow>(
    (query) => this.boxesService.getPlaces(query, { per_page: query.perPage, from: 'explore' }),
    { order: 'savedorder', perPage: OXELS },
  );
  private readonly contexts = new PagedList<ContextRow>(
    (query) => this.boxesService.getBoxes(this.box()!.id, query),
    { order: 'datefirst', perPage: CONTEXTS },
  );
  private readonly steps = signal<readonly Place[]>([]);

  /** From the Oxel down to the box in view; empty where the Oxels themselves are. */
  readonly path = this.steps.asReadonly();
  /** What lies above a box that was not reached step by step. Until it is known, the path is that box alone. */
  readonly way = new Loading<true>();
  /** The Oxel that one is in, or came from. */
  readonly oxel = signal<Place | undefined>(undefined);
  readonly isPreviewing = signal(false);
  /** Nothing is searched while it is being typed. */
  readonly text = signal('');

  readonly box = computed(() => this.path().at(-1));
  readonly canGoUp = computed(() => this.path()[0]?.placetype === 'place');
  readonly canCreate = computed(() => {
    const box = this.box();
    return !box || hasCreatePermission(box);
  });
  readonly list = computed(() => (this.box() ? this.contexts : this.oxels));
  readonly isSearching = computed(() => this.list().choice().search !== '');
  readonly rows = computed<readonly Row[]>(() => {
    const rows: readonly Row[] = this.list().items();
    const oxel = this.oxel();
    // One's own Oxel may stand on a page that has not come yet.
    const isMissing =
      !this.box() && oxel && !this.isSearching() && this.list().loading.answer() && !rows.some(isBox(oxel));
    return isMissing ? [...rows, oxel] : rows;
  });

  constructor() {
    const boxesSynchronizer = inject(BoxesSynchronizer);
    boxesSynchronizer.keepInStep(this.oxels);
    boxesSynchronizer.keepInStep(this.contexts);
    boxesSynchronizer
      .on('placeAdded')
      .pipe(takeUntilDestroyed())
      .subscribe((oxel) => this.oxels.add(oxel));
    boxesSynchronizer
      .on('contextAdded')
      .pipe(takeUntilDestroyed())
      .subscribe((context) => {
        if (sameId(context.parentid, this.box()?.id)) {
          this.contexts.add(context);
        }
      });
    boxesSynchronizer
      .on('boxChanged')
      .pipe(takeUntilDestroyed())
      .subscribe((box) => {
        const changed = (place: Place): Place => (sameId(place.id, box.id) ? { ...place, ...box } : place);
        this.steps.update((path) => path.map(changed));
        this.oxel.update((oxel) => oxel && changed(oxel));
      });
    boxesSynchronizer
      .on('boxDeleted')
      .pipe(takeUntilDestroyed())
      .subscribe((box) => this.leaveDeleted(box));
  }

  /** Begins where the user is in the client, unless that is in view already, or a preview that he left open. */
  start(): void {
    const open = this.boxSyncService.value() ?? rootBox;
    if (this.isPreviewing() || (this.box() && sameId(this.box()?.id, open.objid))) {
      return;
    }
    if (open.parentid) {
      this.jump(placeOf(open));
    } else {
      this.oxel.set(open.objid ? placeOf(open) : undefined);
      if (this.box() || !this.list().loading.answer()) {
        this.show([]);
      }
    }
  }

  enter(row: Row): void {
    if (row.placetype === 'place' || sameId(row.parentid, this.box()?.id)) {
      this.show([...this.path(), row]);
    } else {
      this.jump(row);
    }
  }

  goUp(): void {
    this.show(this.path().slice(0, -1));
  }

  /** To a box above the one in view. */
  goBackTo(step: Place): void {
    this.show(this.path().slice(0, this.path().indexOf(step) + 1));
  }

  /** Back to the Oxels as they are now. */
  startOver(): void {
    this.oxels.clear();
    this.show([]);
  }

  search(): void {
    const search = this.text().trim();
    if (search.length >= SHORTEST_SEARCH) {
      void this.list().restart({ search, subLevels: true, order: this.box() ? 'datefirst' : 'datelast' });
    } else if (!search && this.isSearching()) {
      void this.list().reset();
    }
  }

  private show(path: readonly Place[]): void {
    this.text.set('');
    this.way.drop();
    this.contexts.clear();
    if (this.oxels.choice().search) {
      this.oxels.clear();
    }
    this.steps.set(path);
    if (path.length === 0) {
      this.isPreviewing.set(false);
    } else if (this.canGoUp()) {
      this.oxel.set(path[0]);
    }
    if (!this.list().loading.answer()) {
      void this.list().restart();
    }
  }

  private jump(place: Place): void {
    this.show([place]);
    void this.way.ask(async (left) => {
      const path = await this.scenarioSrv.getObjRoots(place.id);
      if (!left.aborted) {
        this.steps.set(path);
        this.oxel.set(path[0]);
      }
      return true;
    });
  }

  private leaveDeleted(box: Pick<BoxRow, 'id'>): void {
    const level = this.path().findIndex(isBox(box));
    if (level >= 0) {
      this.show(this.path().slice(0, level));
    }
    this.oxel.update((oxel) => (sameId(oxel?.id, box.id) ? undefined : oxel));
  }
}

const isBox =
  ({ id }: Pick<BoxRow, 'id'>) =>
  (other: Pick<BoxRow, 'id'>): boolean =>
    sameId(id, other.id);

function placeOf({ objid, name, icon, image, edit, isCourseAdmin, parentid }: OpenBox): Place {
  const placetype = parentid ? 'context' : 'place';
  return { id: Number(objid), name, icon, image, edit, isCourseAdmin, placetype };
}
