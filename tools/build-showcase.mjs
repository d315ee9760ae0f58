import { run } from './setup.mjs';
import { bringUpToDate } from './up-to-date.mjs';

/** Builds the client with the showcase, which only development builds contain. */
await bringUpToDate('dist/development', () =>
  run('npx', 'ng', 'build', '--configuration=development', '--source-map=false'),
);
