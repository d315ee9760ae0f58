import { lastWriter } from './page-owner';
import { readStored } from './stored';

/** Page to continue to after an interruption such as signing in. Another application of the same host may store one. */
export interface TargetState {
  /** The client needs only the name. `url` is for other applications. */
  state: { name: string; url?: string };
  /** Parameters in the path and in the query. */
  toParams: Record<string, string | number>;
}

/** The id is that of the user who has left the page. It is missing if a visitor or another application did. */
interface KeptTarget extends TargetState {
  userId?: number;
}

/** Local storage key. */
export const TARGET = 'targetState';

/** Fields that a stored target must have. */
export const targetDefaults = { state: { name: '' }, toParams: {} };

/** The latest target of this window. It takes precedence, since the windows share local storage. */
let ownTarget: KeptTarget | undefined;

/** Without `isStored`, the target lasts only as long as the page. */
export function keepTargetState(target: TargetState, isStored = true): void {
  ownTarget = { ...target, userId: lastWriter() };
  if (isStored) {
    localStorage.setItem(TARGET, JSON.stringify(ownTarget));
  }
}

/** Returns the target for a new account. The page that an existing user has left isn't meant for it. */
export function targetForNewcomer(): TargetState | undefined {
  const target = readTargetState();
  return target?.userId === undefined ? target : undefined;
}

/** Returns the target and removes it. */
export function takeTargetState(): TargetState | undefined {
  const target = readTargetState();
  forgetTargetState();
  return target;
}

export function forgetTargetState(): void {
  ownTarget = undefined;
  localStorage.removeItem(TARGET);
}

/** Removes the target if somebody else than this user has left it: it may be none of their business. */
export function forgetTargetOfOthers(userId: number): void {
  const owner = readTargetState()?.userId;
  if (owner !== undefined && owner !== userId) {
    forgetTargetState();
  }
}

function readTargetState(): KeptTarget | undefined {
  return ownTarget ?? readStored<KeptTarget>(TARGET, targetDefaults);
}

/**
 * Session storage key of the URL where the user was buying a plan. After signing in again, it takes precedence over the
 * `TargetState`. Session storage is cleared for the next user.
 */
export const PURCHASE = 'purchase';

/** Session storage key of the `TargetState` that opens when the user leaves the purchase. */
export const AFTER_PURCHASE = 'afterPurchase';
