import { isRefusal } from '../session/failure-styles';

/**
 * Whether an item has been deleted. `list` is requested first: if the service refuses even that, the item may still
 * exist, and the failure is passed on.
 */
export async function isGone(list: () => Promise<unknown>, find: () => Promise<unknown>): Promise<boolean> {
  await list();
  return find().then(
    (found) => !found,
    (failure) => isRefusal(failure) && !failure.unanswered,
  );
}
