import { Injectable, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';

import type { ContextRow, OxelRow } from '../../contract/boxes';
import { BoxSyncService } from '../core/box-sync-service';
import type { PagedList } from '../core/paged-list';
import { EventBus } from '../session/event-bus';
import { toDefinedFields, updated } from '../session/with-defaults';

export type BoxRow = OxelRow | ContextRow;

type BoxChange = Pick<BoxRow, 'id'> & Partial<BoxRow>;

interface Events {
  placeAdded: OxelRow;
  contextAdded: ContextRow;
  boxChanged: BoxChange;
  boxDeleted: Pick<BoxRow, 'id'>;
  /**
   * A context was moved, or the service has created one for a new course. Lists that may contain it have to be
   * reloaded.
   */
  contextPlaced: Pick<ContextRow, 'id'>;
}

/** Events that keep lists of boxes and the open box up to date, after a change by the user or by others. */
@Injectable({ providedIn: 'root' })
export class BoxesSynchronizer extends EventBus<Events> {
  private readonly boxSyncService = inject(BoxSyncService);

  constructor() {
    super();
    this.on('boxChanged').subscribe(({ id, ...changes }) => {
      const open = this.boxSyncService.value();
      if (open && [open.objid, open.realPlaceId].includes(id)) {
        const ofOxel = { place_name: changes.name, place_image: changes.icon };
        this.boxSyncService.set({
          ...(open.objid === id ? updated(open, changes) : open),
          ...(open.realPlaceId === id && toDefinedFields(ofOxel)),
        });
      }
    });
  }

  /** Applies changed and deleted boxes to `list` until the calling component is destroyed. */
  keepInStep<Row extends BoxRow>(list: PagedList<Row>): void {
    this.on('boxChanged')
      .pipe(takeUntilDestroyed())
      .subscribe((box) => list.change(box as Pick<Row, 'id'> & Partial<Row>));
    this.on('boxDeleted')
      .pipe(takeUntilDestroyed())
      .subscribe(({ id }) => list.remove(id));
  }
}

/** Applies `change` to the box that it is about, and leaves others as they are. */
export const changedBy =
  (change: BoxChange) =>
  <Box extends Pick<BoxRow, 'id'>>(box: Box): Box =>
    box.id === change.id ? updated(box, change) : box;
