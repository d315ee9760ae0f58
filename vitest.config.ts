import { defineConfig } from 'vitest/config';

// The time zone of the service, which the tests expect.
process.env['TZ'] = 'Europe/Rome';

/** Generous timeouts, so that tests don't fail just because the machine is busy. */
export default defineConfig({
  test: { testTimeout: 60_000, hookTimeout: 60_000, expect: { poll: { timeout: 20_000 } } },
});
