import type { Router } from '@angular/router';

/**
 * Whether the browser's Back or Forward button has started the current navigation. The browser has then already moved
 * in its history.
 */
export const isBrowsersStep = (router: Router): boolean => router.currentNavigation()?.trigger === 'popstate';
