import { isRefusal } from '../session/failure-styles';

/**
 * Whether an item has been deleted. First, `list` checks that the service still sends the items of the same kind. If it
 * doesn't, the item may exist all the same, so the failure is thrown.
 */
export async function isGone(list: () => Promise<unknown>, find: () => Promise<unknown>): Promise<boolean> {
  await list();
  return find().then(
    (found) => !found,
    (failure) => isRefusal(failure) && !failure.unanswered,
  );
}
