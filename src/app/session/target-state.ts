import { readStored } from './stored';

/** Where the user was going when something else came first: in each window somewhere else. */
export interface TargetState {
  state: { name: string };
  toParams: Record<string, string | number>;
}

const TARGET = 'targetState';

export function keepTargetState(target: TargetState): void {
  sessionStorage.setItem(TARGET, JSON.stringify(target));
}

export function readTargetState(): TargetState | undefined {
  return readStored<TargetState>(TARGET, sessionStorage);
}

/** Hands the target out once. */
export function takeTargetState(): TargetState | undefined {
  const target = readTargetState();
  sessionStorage.removeItem(TARGET);
  return target;
}

/**
 * In session storage, which the next user finds empty: the address where a plan is being bought. For whoever signs in again
 * it comes before wherever else they were going.
 */
export const PURCHASE = 'purchase';
