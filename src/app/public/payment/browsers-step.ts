import type { Router } from '@angular/router';

/** Whether the browser's Back or Forward button has started the current navigation. Its history has moved already. */
export const isBrowsersStep = (router: Router): boolean => router.currentNavigation()?.trigger === 'popstate';
