import { isRefusal } from '../session/failure-styles';

/**
 * Whether an item has been deleted: the service still sends other items (`list`), but not this one (`find`). If `list`
 * fails, its failure is thrown.
 */
export async function isGone(list: () => Promise<unknown>, find: () => Promise<unknown>): Promise<boolean> {
  await list();
  return find().then(
    (found) => !found,
    (failure) => isRefusal(failure) && !failure.unanswered,
  );
}
