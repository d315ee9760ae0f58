import './build.mjs';

await import('../service/run.mjs');
