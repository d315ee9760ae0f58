import type { RequestFailure } from '../../session/failure-styles';

/** Time in milliseconds that a window which is just closing may take to end what it does. */
const CLOSING_TIME = 2000;

/** Does something, such as a payment, that only one browser window may do at a time. Rejects with `busy` if another does. */
export async function inOneWindow<Result>(
  what: string,
  act: () => Promise<Result>,
  busy: RequestFailure,
): Promise<Result> {
  let isMine = false;
  const begin = () => {
    isMine = true;
    return act();
  };
  const signal = AbortSignal.timeout(CLOSING_TIME);
  try {
    return await navigator.locks.request(what, { signal }, begin);
  } catch (failure) {
    if (isMine) {
      throw failure;
    }
    if (signal.aborted) {
      throw busy;
    }
    // The browser has no locks without HTTPS, and refuses them if it may store nothing. Any window may go on then.
    return act();
  }
}
