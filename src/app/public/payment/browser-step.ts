import { inject } from '@angular/core';
import { Router } from '@angular/router';

/** Tells whether the browser's own way back is being taken: then its history has done that step already. */
export function followBrowser(): () => boolean {
  const router = inject(Router);
  return () => router.currentNavigation()?.trigger === 'popstate';
}
