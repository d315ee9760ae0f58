import { InjectionToken } from '@angular/core';

/** Default timeout of a request in milliseconds. */
export const PATIENCE_MS = new InjectionToken('PATIENCE_MS', { factory: () => 30_000 });
