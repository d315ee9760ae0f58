// Compile at each start, so that the service never runs outdated code.
import './build.mjs';

await import('../dist/service.mjs');
