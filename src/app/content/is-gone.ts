import { isRefusal } from '../session/failure-styles';

/** Gone is what the service refuses while it still hands out the list around it. */
export async function isGone(list: () => Promise<unknown>, find: () => Promise<unknown>): Promise<boolean> {
  await list();
  return find().then(
    (found) => !found,
    (failure) => isRefusal(failure) && !failure.unanswered,
  );
}
