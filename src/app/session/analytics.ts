import type { SessionUser } from '../../contract/session';

declare global {
  interface Window {
    /** The visit counter that the main web host puts into its page. */
    ga?: (command: string, ...details: unknown[]) => void;
  }
}

/** Tells the visit counter who came; other hosts count nobody. */
export function countVisit(user: SessionUser, mainWebHost: string): void {
  if (location.hostname === mainWebHost && window.ga) {
    window.ga('set', 'userId', user.uid);
    window.ga('set', 'dimension1', user.id);
    window.ga('send', 'pageview');
  }
}
