import { InjectionToken } from '@angular/core';

/** Default timeout of a request in milliseconds. */
export const REQUEST_TIMEOUT_MS = new InjectionToken('REQUEST_TIMEOUT_MS', { factory: () => 30_000 });
