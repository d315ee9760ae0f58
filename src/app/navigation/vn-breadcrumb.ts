import { ChangeDetectionStrategy, Component, computed, inject, linkedSignal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { MatMenu, MatMenuItem, MatMenuTrigger } from '@angular/material/menu';
import { RouterLink } from '@angular/router';
import { mdiChevronRight, mdiDotsHorizontal } from '@mdi/js';

import type { BoxAncestor } from '../../contract/boxes';
import { BoxSyncService } from '../core/box-sync-service';
import { followBox } from '../core/follow-box';
import { Loading } from '../core/loading';
import type { OpenBox } from '../core/open-box';
import { AddressPipe } from '../session/address-pipe';
import { TranslatePipe } from '../startup/translate-pipe';
import { BoxesSynchronizer, changedBy } from '../stores/boxes-synchronizer';
import { ScenarioSrv } from '../stores/scenario-srv';
import { VnAvatar } from '../ui/vn-avatar';
import { VnIcon } from '../ui/vn-icon';

type Step = Pick<BoxAncestor, 'id' | 'name' | 'icon'>;

const SHOWN_CONTEXTS = 2;

/** The path from the Oxel to the open box. A menu contains the middle of a long path. */
@Component({
  selector: 'vn-breadcrumb',
  imports: [AddressPipe, MatMenu, MatMenuItem, MatMenuTrigger, RouterLink, TranslatePipe, VnAvatar, VnIcon],
  templateUrl: './vn-breadcrumb.html',
  styleUrl: './vn-breadcrumb.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class VnBreadcrumb {
  private readonly box = inject(BoxSyncService).value;
  private readonly ancestors = new Loading<BoxAncestor[]>().reloadAfterFailedChange();
  private readonly path = linkedSignal(() => this.ancestors.answer());

  protected readonly icons = { next: mdiChevronRight, more: mdiDotsHorizontal };

  protected readonly trail = computed(() => {
    const box = this.box();
    if (!box?.objid) {
      return undefined;
    }
    // The path is reloaded when a box was moved. If that fails, the known path may be outdated.
    const knownPath = this.ancestors.failure() ? undefined : this.path();
    const [oxel, ...contexts] = knownPath?.at(-1)?.id === box.objid ? knownPath : shortPath(box);
    return {
      oxel,
      hidden: contexts.slice(0, -SHOWN_CONTEXTS),
      shown: contexts.slice(-SHOWN_CONTEXTS),
      open: box,
    };
  });

  constructor() {
    const scenarioSrv = inject(ScenarioSrv);
    followBox((objid) => {
      if (objid) {
        void this.ancestors.ask(() => scenarioSrv.getObjRoots(objid));
      }
    });
    const boxesSynchronizer = inject(BoxesSynchronizer);
    boxesSynchronizer
      .on('contextPlaced')
      .pipe(takeUntilDestroyed())
      .subscribe(() => void this.ancestors.retry());
    boxesSynchronizer
      .on('boxChanged')
      .pipe(takeUntilDestroyed())
      .subscribe((change) => this.path.update((path) => path?.map(changedBy(change))));
  }
}

/**
 * The Oxel and the open box, without the contexts between them. The record of the open box contains both, so they are
 * shown while the full path is loading, or if it can't be loaded.
 */
function shortPath({ objid, realPlaceId, name, icon, place_name, place_image }: OpenBox): Step[] {
  const box = { id: Number(objid), name, icon };
  return objid === realPlaceId
    ? [box]
    : [{ id: Number(realPlaceId), name: place_name, icon: place_image }, box];
}
