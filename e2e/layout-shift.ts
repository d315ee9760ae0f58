import { Page, expect } from '@playwright/test';

/**
 * Loads the page again, while responses arrive in a varying order. Returns how much of the layout has shifted until `isLoaded`
 * resolves, as browsers measure it.
 */
export async function shiftWhileLoading(page: Page, isLoaded: () => Promise<void>): Promise<number> {
  await page.addInitScript(() => {
    const moved: number[] = [];
    new PerformanceObserver((list) => {
      for (const entry of list.getEntries() as (PerformanceEntry & { value: number })[]) {
        moved.push(entry.value);
      }
    }).observe({ type: 'layout-shift', buffered: true });
    Object.assign(window, { moved });
  });
  // Responses arrive in a varying order, within two seconds.
  let turn = 0;
  let waiting = 0;
  await page.route('**/server/web/**', async (route) => {
    turn += 1;
    waiting += 1;
    await new Promise((resolve) => setTimeout(resolve, (turn * 677) % 2000));
    waiting -= 1;
    await route.continue();
  });
  await page.reload();
  await isLoaded();
  await expect.poll(() => waiting).toBe(0);
  const moved = await page.evaluate(() => (window as unknown as { moved: number[] }).moved);
  await page.unrouteAll({ behavior: 'ignoreErrors' });
  return moved.reduce((sum, value) => sum + value, 0);
}
