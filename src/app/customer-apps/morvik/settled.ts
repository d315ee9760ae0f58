import { isRefusal } from '../../session/failure-styles';
import { holdSession } from '../../session/hold-session';

/**
 * Does what others may do as well. When the answer got lost, `look` finds out whether it is done. A refusal stays one,
 * whoever has done the same meanwhile: the user has to hear of it. What creates something has a single try.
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
      // The second one is refused also because the first has arrived.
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
