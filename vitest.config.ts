import { defineConfig } from 'vitest/config';

/** Generous timeouts, so that tests don't fail just because the machine is busy. */
export default defineConfig({
  test: { testTimeout: 60_000, hookTimeout: 60_000, expect: { poll: { timeout: 20_000 } } },
});
