import { inject } from '@angular/core';

import type { ConfigurableProduct } from '../../../contract/store';
import type { AppRecord } from '../../core/app-record';
import { BoxSyncService } from '../../core/box-sync-service';
import { sameId } from '../../core/ids';
import { readStored } from '../../session/stored';
import type { TargetState } from '../../session/target-state';

/** In session storage: where the user came from for want of a seller, and the one that goes back there with them. */
const WAY_BACK = 'backUrl';
const NEW_SELLER = 'serviceProviderId';

interface WayBack extends TargetState {
  /** What they were changing, if it was there already. */
  readonly offer?: ConfigurableProduct;
}

export interface NewSeller extends WayBack {
  readonly id: number;
}

export function keepWayBack(way: WayBack): void {
  sessionStorage.setItem(WAY_BACK, JSON.stringify(way));
}

/** For whoever goes elsewhere instead: a seller that they create some other day leads nowhere. */
export function forgetWayBack(): void {
  sessionStorage.removeItem(WAY_BACK);
}

/** For whoever has come from somewhere, once. */
export function wayBackWith(id: number): TargetState | undefined {
  const way = readStored<WayBack>(WAY_BACK, sessionStorage);
  if (!way) {
    return undefined;
  }
  forgetWayBack();
  sessionStorage.setItem(NEW_SELLER, JSON.stringify({ ...way, id } satisfies NewSeller));
  return way;
}

/**
 * Hands them out once, and only where they were missing: the user may have gone elsewhere. Whoever is back, with or
 * without one, needs no way there any more.
 */
export function takeNewSeller({ uri }: AppRecord): NewSeller | undefined {
  const box = inject(BoxSyncService).value();
  const seller = readStored<NewSeller>(NEW_SELLER, sessionStorage);
  sessionStorage.removeItem(NEW_SELLER);
  forgetWayBack();
  const isHere = sameId(seller?.toParams['uid'], box?.objid) && seller?.toParams['appname'] === uri;
  return isHere ? seller : undefined;
}
