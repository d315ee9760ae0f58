import { isRefusal } from '../../session/failure-styles';
import { holdSession } from '../../session/hold-session';

/**
 * Sends a change. If the response is lost, `look` checks whether the change was made; if it wasn't, the change is sent
 * again.
 *
 * `tries` limits the number of attempts. Use 1 for requests that create something, since a second attempt could create
 * it twice.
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
      // If the first attempt is refused, nothing was changed. A second one may be refused just because the first one
      // has worked, although its response was lost.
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
