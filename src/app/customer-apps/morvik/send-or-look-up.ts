import { isRefusal } from '../../session/failure-styles';

/**
 * Sends a change once. If the response is lost, `look` checks whether the change was made. Only the user repeats it, as
 * it could count twice.
 */
export async function sendOrLookUp<Done>(
  send: () => Promise<Done>,
  look: () => Promise<Done | undefined>,
): Promise<Done> {
  try {
    return await send();
  } catch (failure) {
    const isRefused = isRefusal(failure) && !failure.unanswered;
    const done = isRefused ? undefined : await look().catch(() => undefined);
    if (!done) {
      throw failure;
    }
    return done;
  }
}
