import { isRefusal } from '../../session/failure-styles';
import { holdSession } from '../../session/hold-session';

/**
 * Sends a change, up to `tries` times. If the response is lost, `look` finds out whether the change was made.
 *
 * If the server refuses the first try, the error is thrown without calling `look`. Somebody else may have made the same
 * change, but the user has to know about the refusal.
 *
 * Use a single try for requests that create something, which could otherwise be created twice.
 */
export async function sendOrLookUp<Done>(
  send: () => Promise<Done>,
  look: () => Promise<Done | undefined>,
  tries: 1 | 2,
): Promise<Done> {
  const checkSession = holdSession();
  for (let tried = 1; ; tried += 1) {
    try {
      return await send();
    } catch (failure) {
      const isRefused = isRefusal(failure) && !failure.unanswered;
      // The second try may be refused just because the first one succeeded.
      const done = isRefused && tried === 1 ? undefined : await look().catch(() => undefined);
      if (done) {
        return done;
      }
      if (isRefused || tried === tries) {
        throw failure;
      }
      checkSession();
    }
  }
}
