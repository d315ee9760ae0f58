import { defineConfig } from '@playwright/test';

export default defineConfig({
  testDir: 'e2e',
  outputDir: 'dist/e2e',
  fullyParallel: true,
  // Browsers that draw without a graphics card share one bottleneck: more of them only wait for each other.
  workers: 2,
  forbidOnly: Boolean(process.env['CI']),
  reporter: 'list',
  use: {
    locale: 'it-IT',
    timezoneId: 'Europe/Rome',
    launchOptions: { executablePath: process.env['CHROME_BIN'] },
    trace: 'retain-on-failure',
  },
});
