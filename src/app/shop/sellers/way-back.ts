import { inject } from '@angular/core';

import type { ConfigurableProduct } from '../../../contract/store';
import type { AppRecord } from '../../core/app-record';
import { BoxSyncService } from '../../core/box-sync-service';
import { sameId } from '../../core/ids';
import { readStored } from '../../session/stored';
import { TargetState, targetDefaults } from '../../session/target-state';

/** Keys in session storage: the page that the user has left for the seller wizard, and the new seller for that page. */
const WAY_BACK = 'backUrl';
const NEW_SELLER = 'serviceProviderId';

interface WayBack extends TargetState {
  /** Existing course or product that the user was editing, if any. */
  readonly offer?: ConfigurableProduct;
}

export interface NewSeller extends WayBack {
  readonly id: number;
}

export function keepWayBack(wayBack: WayBack): void {
  sessionStorage.setItem(WAY_BACK, JSON.stringify(wayBack));
}

/**
 * Call this when the user leaves the seller wizard for another page. Otherwise, the next new seller would lead back to
 * the page from which this wizard was opened.
 */
export function forgetWayBack(): void {
  sessionStorage.removeItem(WAY_BACK);
}

/**
 * Called with the `id` of a new seller. Returns the page that the user has left for the seller wizard, if any, and
 * stores the seller for that page. Works only once.
 */
export function wayBackWith(id: number): TargetState | undefined {
  const wayBack = readStored<WayBack>(WAY_BACK, targetDefaults, sessionStorage);
  if (!wayBack) {
    return undefined;
  }
  forgetWayBack();
  sessionStorage.setItem(NEW_SELLER, JSON.stringify({ ...wayBack, id } satisfies NewSeller));
  return wayBack;
}

/** Returns the seller that the user has just created for this app, if any. Works only once. */
export function takeNewSeller({ uri }: AppRecord): NewSeller | undefined {
  const box = inject(BoxSyncService).value();
  const seller = readStored<NewSeller>(NEW_SELLER, { ...targetDefaults, id: 0 }, sessionStorage);
  sessionStorage.removeItem(NEW_SELLER);
  forgetWayBack();
  const isHere = sameId(seller?.toParams['uid'], box?.objid) && seller?.toParams['appname'] === uri;
  return isHere ? seller : undefined;
}
