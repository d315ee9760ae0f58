import { spawn } from 'node:child_process';

import { chromium, install, run } from './setup.mjs';

install();
process.env['CHROME_BIN'] = await chromium();
// The wall clock of the service, as in the browser tests.
process.env['TZ'] = 'Europe/Rome';

// None of these needs another, and together they take as long as the slowest.
const passed = await Promise.all([
  check('Formatting', 'npx', 'prettier', '--check', '--log-level=warn', '.'),
  check('Lint', 'npx', 'eslint', '.'),
  check('Types of the local service', 'npx', 'tsc', '-p', 'service'),
  check('Types of the browser tests', 'npx', 'tsc', '-p', 'e2e'),
  check('Unit tests', 'npx', 'ng', 'test', '--watch=false'),
  check('Build', 'node', 'tools/build.mjs'),
]);
if (passed.includes(false)) {
  process.exit(1);
}
await import('../service/build.mjs');
run('npx', 'playwright', 'test', ...process.argv.slice(2));

/** Shows what a check has to say when it ends, so that two of them never mix their lines. */
async function check(title, command, ...args) {
  const child = spawn(command, args, { shell: process.platform === 'win32' });
  const output = [];
  child.stdout.on('data', (text) => output.push(text));
  child.stderr.on('data', (text) => output.push(text));
  const status = await new Promise((resolve) => child.on('close', resolve));
  console.log(`\n${title}: ${status === 0 ? 'passed' : 'failed'}\n${Buffer.concat(output)}`);
  return status === 0;
}
