import { readStored } from '../../session/stored';
import type { TargetState } from '../../session/target-state';

/** In session storage: where the user came from for want of a seller, and the one that goes back there with them. */
const WAY_BACK = 'backUrl';
const NEW_SELLER = 'serviceProviderId';

export function keepWayBack(target: TargetState): void {
  sessionStorage.setItem(WAY_BACK, JSON.stringify(target));
}

/** For whoever goes elsewhere instead: a seller that they create some other day leads nowhere. */
export function forgetWayBack(): void {
  sessionStorage.removeItem(WAY_BACK);
}

/** For whoever has come from somewhere, once. */
export function wayBackWith(seller: number): TargetState | undefined {
  const back = readStored<TargetState>(WAY_BACK, sessionStorage);
  if (back) {
    forgetWayBack();
    sessionStorage.setItem(NEW_SELLER, String(seller));
  }
  return back;
}

/** Hands it out once. Whoever is back, with or without one, needs no way there any more. */
export function takeNewSeller(): number | undefined {
  const id = readStored<number>(NEW_SELLER, sessionStorage);
  sessionStorage.removeItem(NEW_SELLER);
  forgetWayBack();
  return id;
}
