import type { Router } from '@angular/router';

/** Whether the way that is being taken is the browser's own, back or forward: its history has done that step already. */
export const isBrowsersStep = (router: Router): boolean => router.currentNavigation()?.trigger === 'popstate';
