import { readStored } from '../../session/stored';
import type { TargetState } from '../../session/target-state';

/** In session storage, for whoever becomes a seller in the middle of something else: where that goes on, and with whom. */
const WAY_BACK = 'backUrl';
const NEW_SELLER = 'serviceProviderId';

export function keepWayBack(target: TargetState): void {
  sessionStorage.setItem(WAY_BACK, JSON.stringify(target));
}

/** Hands it out once. Whoever is back needs no way there any more. */
export function takeNewSeller(): number | undefined {
  const id = readStored<number>(NEW_SELLER, sessionStorage);
  sessionStorage.removeItem(NEW_SELLER);
  sessionStorage.removeItem(WAY_BACK);
  return id;
}
