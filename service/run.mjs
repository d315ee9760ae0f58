// Compiled at each start, so that no built file can be older than its source.
import './build.mjs';

await import('../dist/service.mjs');
