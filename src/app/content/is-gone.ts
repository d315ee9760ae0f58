import { isRefusal } from '../session/failure-styles';

/**
 * Returns whether an item has been deleted: `find` doesn't find it, although `list` shows that the service sends other
 * items. If `list` fails, its error is thrown.
 */
export async function isGone(list: () => Promise<unknown>, find: () => Promise<unknown>): Promise<boolean> {
  await list();
  return find().then(
    (found) => !found,
    (failure) => isRefusal(failure) && !failure.unanswered,
  );
}
