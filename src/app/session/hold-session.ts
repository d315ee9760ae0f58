import { STORED_TOKEN } from './session-token';

/**
 * For what takes several steps. Hands back a check to call between them, which throws once the session has ended: the
 * rest would be done in the name of whoever has signed in meanwhile.
 */
export function holdSession(): () => void {
  const session = localStorage.getItem(STORED_TOKEN);
  return () => {
    if (localStorage.getItem(STORED_TOKEN) !== session) {
      throw new Error('The session is over');
    }
  };
}
