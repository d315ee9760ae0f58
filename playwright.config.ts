import { availableParallelism } from 'node:os';

import { defineConfig } from '@playwright/test';

// The tests expect the time zone of the service, like the browser below.
process.env['TZ'] = 'Europe/Rome';

export default defineConfig({
  testDir: 'e2e',
  outputDir: 'dist/e2e',
  fullyParallel: true,
  // Each worker keeps two cores busy.
  workers: Math.max(2, Math.floor(availableParallelism() / 2)),
  // Generous timeouts, so that tests don't fail just because the machine is busy.
  timeout: 120_000,
  expect: { timeout: 20_000 },
  // Runs a failed test once more. If it then passes, the report lists it as flaky, and --fail-on-flaky-tests counts it
  // as failed.
  retries: 1,
  forbidOnly: Boolean(process.env['CI']),
  reporter: 'list',
  use: {
    locale: 'it-IT',
    timezoneId: 'Europe/Rome',
    launchOptions: {
      executablePath: process.env['CHROME_BIN'],
      // Turns off V8's optimizing compilers: the pages of tests are closed too soon to benefit from them.
      args: ['--js-flags=--no-maglev --no-turbofan'],
    },
    // Each worker reuses one browser context and clears it between tests. Tests with their own locale or permissions
    // get a new one.
    reuseContext: true,
    trace: 'on-first-retry',
    screenshot: 'only-on-failure',
  },
});
