import type { SessionUser } from '../../contract/session';

declare global {
  interface Window {
    /** Function of the analytics script, which only the main web host includes. */
    ga?: (command: string, ...details: unknown[]) => void;
  }
}

/** Reports the visit of a signed-in user to the analytics script. Does nothing on hosts other than `mainWebHost`. */
export function countVisit(user: SessionUser, mainWebHost: string): void {
  if (location.hostname === mainWebHost && window.ga) {
    window.ga('set', 'userId', user.uid);
    window.ga('set', 'dimension1', user.id);
    window.ga('send', 'pageview');
  }
}
