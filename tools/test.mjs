import { spawn } from 'node:child_process';
import { existsSync, readdirSync } from 'node:fs';
import { basename, join } from 'node:path';

import { chromium, install, run } from './setup.mjs';

const options = process.argv.slice(2);
const name = options[0]?.startsWith('-') ? undefined : options.shift();

install();

if (name === undefined) {
  await checkAll();
  await testInBrowser();
} else {
  await testOnly(`${name}.spec.ts`);
}

async function checkAll() {
  await pass(
    check('Formatting', 'npx', 'prettier', '--check', '--log-level=warn', '.'),
    check('Lint', 'npx', 'eslint', '.'),
    check('Types of the local service', 'npx', 'tsc', '-p', 'service'),
    check('Types of the pages of the local service', 'npx', 'tsc', '-p', 'service/pages'),
    check('Types of the browser tests', 'npx', 'tsc', '-p', 'e2e'),
    check('Unit tests', 'npx', 'ng', 'test', '--watch=false'),
    ...builds(),
  );
}

/** The client, and its development build: some browser tests open the showcase, or another release of the client. */
function builds() {
  return [
    check('Build', 'node', 'tools/build.mjs'),
    check('Build with the showcase', 'node', 'tools/build-showcase.mjs'),
  ];
}

/** Waits for checks that run in parallel, and ends this process if one of them has failed. */
async function pass(...checks) {
  const failed = (await Promise.all(checks)).filter(Boolean);
  if (failed.length > 0) {
    // The long output of other checks can hide which one has failed.
    console.error(`Failed: ${failed.join(', ')}`);
    process.exit(1);
  }
}

/** Runs the unit tests and the browser test with this file name. */
async function testOnly(file) {
  const units = readdirSync('src', { recursive: true }).filter((path) => basename(path) === file);
  const isRoad = existsSync(join('e2e', file));
  if (units.length === 0 && !isRoad) {
    console.error(`There is no ${file}, neither in e2e nor below src.`);
    process.exit(1);
  }
  for (const path of units) {
    run('npx', 'ng', 'test', '--watch=false', `--include=${join('src', path)}`);
  }
  if (isRoad) {
    await pass(...builds());
    await testInBrowser(`e2e/${file}`);
  }
}

async function testInBrowser(...files) {
  const isSeen = options.some((option) => /^--(headed|debug|ui)/.test(option));
  process.env['CHROME_BIN'] = await chromium(isSeen);
  await import('../service/build.mjs');
  run('npx', 'playwright', 'test', ...files, ...options);
}

/**
 * Prints the output of a check when it ends, so that parallel checks don't mix their lines. Returns its title if it has
 * failed.
 */
async function check(title, command, ...args) {
  const child = spawn(command, args, { shell: process.platform === 'win32' });
  const output = [];
  child.stdout.on('data', (text) => output.push(text));
  child.stderr.on('data', (text) => output.push(text));
  const status = await new Promise((resolve) => child.on('close', resolve));
  console.log(`\n${title}: ${status === 0 ? 'passed' : 'failed'}\n${Buffer.concat(output)}`);
  return status === 0 ? undefined : title;
}
