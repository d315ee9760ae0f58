import { isRefusal } from '../../session/failure-styles';
import { holdSession } from '../../session/hold-session';

/**
 * Sends a change that other users may make as well. If the response is lost, `look` finds out whether the change was
 * made. A refusal is thrown even if somebody else has made the same change meanwhile, because the user has to see it.
 * Requests that create something must have a single try.
 */
export async function settled<Done>(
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
