import { Injectable, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';

import { BoxSyncService } from '../../core/box-sync-service';
import { sameId } from '../../core/ids';
import { Loading } from '../../core/loading';
import { OpenBox, hasCreatePermission, rootBox } from '../../core/open-box';
import { updated } from '../../session/with-defaults';
import { AnyBox, BoxLevels, ListedBox, isBox } from '../../stores/box-levels';
import { BoxRow, BoxesSynchronizer, changedBy } from '../../stores/boxes-synchronizer';
import { ScenarioSrv } from '../../stores/scenario-srv';

const CONTEXTS_PER_PAGE = 10;
const SHORTEST_SEARCH = 3;

/** State of the explorer, in which the user can look at Oxels and contexts while another box is open. */
@Injectable()
export class Exploration extends BoxLevels {
  private readonly boxSyncService = inject(BoxSyncService);
  private readonly scenarioSrv = inject(ScenarioSrv);

  /**
   * Loads the path to a box that was opened directly, for example from the search results. Until then, `path` contains
   * only that box.
   */
  readonly way = new Loading<true>();
  readonly isPreviewing = signal(false);

  readonly canGoUp = computed(() => this.path()[0]?.placetype === 'place');
  readonly canCreate = computed(() => {
    const box = this.box();
    return !box || hasCreatePermission(box);
  });

  constructor() {
    super(CONTEXTS_PER_PAGE, SHORTEST_SEARCH);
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
        if (context.parentid === this.box()?.id) {
          this.contexts.add(context);
        }
      });
    boxesSynchronizer
      .on('boxChanged')
      .pipe(takeUntilDestroyed())
      .subscribe((change) => {
        this.steps.update((path) => path.map(changedBy(change)));
        this.oxel.update((oxel) => oxel && changedBy(change)(oxel));
      });
    boxesSynchronizer
      .on('boxDeleted')
      .pipe(takeUntilDestroyed())
      .subscribe((box) => this.leaveDeleted(box));
    boxesSynchronizer
      .on('contextPlaced')
      .pipe(takeUntilDestroyed())
      .subscribe(() => {
        const box = this.box();
        if (box) {
          this.jump(box);
        }
      });
  }

  /**
   * Shows the open box in the explorer, unless the explorer still contains the preview of a box. What was loaded before
   * appears at once.
   */
  start(): void {
    const open = this.boxSyncService.value() ?? rootBox;
    if (!this.isPreviewing() && this.box()?.id !== open.objid) {
      if (open.parentid) {
        this.jump(boxOf(open));
      } else {
        this.oxel.set(open.objid ? boxOf(open) : undefined);
        if (this.box()) {
          this.show([]);
        }
      }
    }
    this.renew();
  }

  /** Reloads what is shown, since others may have changed it. Until then, and if that fails, it stays as it is. */
  renew(): void {
    const box = this.box();
    if (box && !this.way.underWay()) {
      this.readWay(box);
    }
    const list = this.list();
    if (!list.loading.underWay()) {
      void list.refresh(true);
    }
  }

  enter(row: ListedBox): void {
    if (row.placetype === 'place' || sameId(row.parentid, this.box()?.id)) {
      this.show([...this.path(), row]);
    } else {
      this.jump(row);
    }
  }

  /** Returns to a box that contains the current one. */
  goBackTo(step: AnyBox): void {
    this.show(this.path().slice(0, this.path().indexOf(step) + 1));
  }

  /** Returns to the list of Oxels and loads it again. */
  startOver(): void {
    this.oxels.clear();
    this.show([]);
  }

  override show(path: readonly AnyBox[]): void {
    this.way.drop();
    if (path.length === 0) {
      this.isPreviewing.set(false);
    }
    super.show(path);
  }

  private jump(box: AnyBox): void {
    this.show([box]);
    this.readWay(box);
  }

  private readWay({ id }: AnyBox): void {
    void this.way.ask(async (abortSignal) => {
      const path = await this.scenarioSrv.getObjRoots(id);
      // An empty answer doesn't tell where the box is, and would lead away from it.
      if (!abortSignal.aborted && path.length > 0) {
        this.steps.update((known) =>
          path.map((step) => updated<AnyBox>(known.find(isBox(step)) ?? step, step)),
        );
        this.oxel.set(this.path()[0]);
      }
      return true;
    });
  }

  private leaveDeleted(box: Pick<BoxRow, 'id'>): void {
    const level = this.path().findIndex(isBox(box));
    if (level >= 0) {
      this.show(this.path().slice(0, level));
    }
    this.oxel.update((oxel) => (oxel?.id === box.id ? undefined : oxel));
  }
}

function boxOf({ objid, name, icon, image, edit, isCourseAdmin, parentid }: OpenBox): AnyBox {
  const placetype = parentid ? 'context' : 'place';
  return { id: Number(objid), name, icon, image, edit, isCourseAdmin, placetype };
}
