import { Injectable, inject } from '@angular/core';

import type { BoxAncestor, ContextRow } from '../../../contract/boxes';
import { BoxSyncService } from '../../core/box-sync-service';
import { sameId } from '../../core/ids';
import { RequestFailure, isRefusal } from '../../session/failure-styles';
import { Translations } from '../../startup/translations';
import type { Place } from '../../stores/box-levels';
import { BoxRefresh } from '../../stores/box-refresh';
import { BoxesSynchronizer } from '../../stores/boxes-synchronizer';
import { ScenarioSrv } from '../../stores/scenario-srv';

/** Moves a context, once for each dialog, and tells every view that shows where it stands. */
@Injectable()
export class ContextMoving {
  private readonly boxRefresh = inject(BoxRefresh);
  private readonly boxesSynchronizer = inject(BoxesSynchronizer);
  private readonly boxSyncService = inject(BoxSyncService);
  private readonly scenarioSrv = inject(ScenarioSrv);
  private readonly translations = inject(Translations);
  /** A try got no answer: it may have been done, and somebody may have moved the context on since. */
  private isInDoubt = false;

  /** The way down to the destination. Nobody can see in a list whether that lies in the context itself. */
  async wayTo(destination: Place, context: ContextRow): Promise<BoxAncestor[]> {
    const way = await this.scenarioSrv.getObjRoots(destination.id);
    if (way.some(({ id }) => sameId(id, context.id))) {
      throw { error: this.translations.get('MISC.MOVE_INTO_ITSELF') } satisfies RequestFailure;
    }
    return way;
  }

  async move({ id }: ContextRow, destination: Place): Promise<void> {
    try {
      if (!this.isInDoubt || !(await this.isIn(id, destination))) {
        await this.send(id, destination);
      }
    } finally {
      // After a failure too: it may have been moved all the same, or others have changed what is listed.
      this.boxesSynchronizer.broadcast('contextPlaced', { id });
      await this.refreshOpen(id);
    }
  }

  /** Not from what was asked here: a later move may have been answered before this one. */
  private async refreshOpen(id: number): Promise<void> {
    if (sameId(this.boxSyncService.value()?.objid, id)) {
      await this.boxRefresh.refresh();
    }
  }

  private async send(id: number, destination: Place): Promise<void> {
    try {
      await this.scenarioSrv.move(id, destination.id);
    } catch (failure) {
      if (isRefusal(failure) && !failure.unanswered) {
        throw failure;
      }
      this.isInDoubt = true;
      if (!(await this.isIn(id, destination))) {
        throw failure;
      }
    }
  }

  private async isIn(id: number, { id: parentid }: Place): Promise<boolean> {
    const way = await this.scenarioSrv.getObjRoots(id).catch(() => {
      const error = this.translations.get('MISC.MOVE_IN_DOUBT');
      throw { error, unanswered: true } satisfies RequestFailure;
    });
    return sameId(way.at(-2)?.id, parentid);
  }
}
