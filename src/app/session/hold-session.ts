import { STORED_TOKEN } from './session-token';

/** Stops an operation whose user has signed out. Nobody needs to hear of it. */
export class SessionOver extends Error {}

/**
 * Returns a check that throws once the session has ended. Call it between the steps of an operation, which would
 * otherwise continue in the name of the next user.
 */
export function holdSession(): () => void {
  const session = localStorage.getItem(STORED_TOKEN);
  return () => {
    if (localStorage.getItem(STORED_TOKEN) !== session) {
      throw new SessionOver('The session is over');
    }
  };
}
