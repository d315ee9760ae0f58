import { Injectable, inject } from '@angular/core';

import type { BoxAncestor, ContextRow } from '../../../contract/boxes';
import { BoxSyncService } from '../../core/box-sync-service';
import { OwnFailure, RequestFailure, isRefused } from '../../session/failure-styles';
import { Translations } from '../../startup/translations';
import type { AnyBox } from '../../stores/box-levels';
import { BoxRefresh } from '../../stores/box-refresh';
import { BoxesSynchronizer } from '../../stores/boxes-synchronizer';
import { ScenarioSrv } from '../../stores/scenario-srv';

/** Moves a context, and reloads everything that shows its position. Each dialog has an instance of its own. */
@Injectable()
export class ContextMoving {
  private readonly boxRefresh = inject(BoxRefresh);
  private readonly boxesSynchronizer = inject(BoxesSynchronizer);
  private readonly boxSyncService = inject(BoxSyncService);
  private readonly scenarioSrv = inject(ScenarioSrv);
  private readonly translations = inject(Translations);
  /**
   * Whether a request got no response. The next try first checks where the context is, since it may have been moved.
   */
  private isInDoubt = false;

  /**
   * Returns the path to the destination. Throws an error if the destination lies within the context that is to be
   * moved: a search may have found such a box.
   */
  async wayTo(destination: AnyBox, context: ContextRow): Promise<BoxAncestor[]> {
    const way = await this.scenarioSrv.getObjRoots(destination.id);
    if (way.some(({ id }) => id === context.id)) {
      throw new OwnFailure('MISC.MOVE_INTO_ITSELF');
    }
    return way;
  }

  async move({ id }: ContextRow, destination: AnyBox): Promise<void> {
    if (!this.isInDoubt || !(await this.isIn(id, destination))) {
      await this.send(id, destination);
    }
    this.boxesSynchronizer.broadcast('contextPlaced', { id });
    if (this.boxSyncService.value()?.objid === id) {
      // The new position of the open box isn't set directly: somebody may have moved it again since.
      await this.boxRefresh.refresh();
    }
  }

  private async send(id: number, destination: AnyBox): Promise<void> {
    try {
      await this.scenarioSrv.move(id, destination.id);
    } catch (failure) {
      if (isRefused(failure)) {
        throw failure;
      }
      this.isInDoubt = true;
      if (!(await this.isIn(id, destination))) {
        throw failure;
      }
    }
  }

  private async isIn(id: number, { id: parentid }: AnyBox): Promise<boolean> {
    const way = await this.scenarioSrv.getObjRoots(id).catch(() => {
      const error = this.translations.get('MISC.MOVE_IN_DOUBT');
      throw { error, unanswered: true } satisfies RequestFailure;
    });
    return way.at(-2)?.id === parentid;
  }
}
