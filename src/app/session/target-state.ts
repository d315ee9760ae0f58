import { readStored } from './stored';

/** Page to continue to after an interruption such as signing in. Every window has its own. */
export interface TargetState {
  state: { name: string };
  toParams: Record<string, string | number>;
}

const TARGET = 'targetState';

/** Fields that a stored target must have. */
export const blankTarget = { state: { name: '' }, toParams: {} };

export function keepTargetState(target: TargetState): void {
  sessionStorage.setItem(TARGET, JSON.stringify(target));
}

export function readTargetState(): TargetState | undefined {
  return readStored<TargetState>(TARGET, blankTarget, sessionStorage);
}

/** Returns the target and removes it. */
export function takeTargetState(): TargetState | undefined {
  const target = readTargetState();
  sessionStorage.removeItem(TARGET);
  return target;
}

/**
 * Session storage key of the URL where the user was buying a plan. After signing in again, it takes precedence over the
 * `TargetState`. Session storage is cleared for the next user.
 */
export const PURCHASE = 'purchase';
