import type { RequestFailure } from '../../session/failure-styles';

/** Time in milliseconds that a window which is just closing may take to end what it does. */
const CLOSING_TIME = 2000;

/** Does something, such as a payment, that only one browser window may do at a time. Rejects with `busy` if another does. */
export async function inOneWindow<Result>(
  what: string,
  act: () => Promise<Result>,
  busy: RequestFailure,
): Promise<Result> {
  // Without HTTPS, the browser has no locks, so any window may go on.
  if (!('locks' in navigator)) {
    return act();
  }
  let isMine = false;
  const begin = () => {
    isMine = true;
    return act();
  };
  try {
    return await navigator.locks.request(what, { signal: AbortSignal.timeout(CLOSING_TIME) }, begin);
  } catch (failure) {
    throw isMine ? failure : busy;
  }
}
