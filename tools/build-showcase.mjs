import { run } from './setup.mjs';
import { bringUpToDate } from './up-to-date.mjs';

/** Only development builds have it. */
await bringUpToDate('dist/development', () =>
  run('npx', 'ng', 'build', '--configuration=development', '--source-map=false'),
);
