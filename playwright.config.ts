import { availableParallelism } from 'node:os';

import { defineConfig } from '@playwright/test';

export default defineConfig({
  testDir: 'e2e',
  outputDir: 'dist/e2e',
  fullyParallel: true,
  // Each keeps two cores busy.
  workers: Math.max(2, Math.floor(availableParallelism() / 2)),
  // A busy machine is no fault of the client.
  timeout: 120_000,
  expect: { timeout: 20_000 },
  // A test that passes only when repeated is named at the end. With --fail-on-flaky-tests it counts as failed.
  retries: 1,
  forbidOnly: Boolean(process.env['CI']),
  reporter: 'list',
  use: {
    locale: 'it-IT',
    timezoneId: 'Europe/Rome',
    launchOptions: {
      executablePath: process.env['CHROME_BIN'],
      // No page lives long enough to win back what it costs to make its script quicker.
      args: ['--js-flags=--no-maglev --no-turbofan'],
    },
    // One for each worker, emptied between its tests. A test with a locale or permissions of its own gets a new one.
    reuseContext: true,
    trace: 'on-first-retry',
    screenshot: 'only-on-failure',
  },
});
