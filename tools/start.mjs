/*
 * Builds the client, then loads `service/run.mjs`.
 */
import { endWithNpm } from './setup.mjs';

endWithNpm();
// Static imports would run before `endWithNpm`.
await import('./build.mjs');
await import('../service/run.mjs');
