/*
 * Measures where toasts land on the showcase page, and how they share the window with each other
 * and with a dialog. Both tests raise toasts through buttons of the page and compare their boxes
 * with fixed pixel positions. `notices` spans both toast containers, so it counts toasts wherever
 * they are; the second test then tells the containers apart by element name. The script added
 * before each test must come before the first navigation, as it only affects pages loaded after
 * it.
 */
import type { Page } from '@playwright/test';

import { chooseFromMenu, clickInDialog } from './deeds/steps';
import { dialog, enter, expect, test } from './fixtures';

const notices = (page: Page) => page.locator(':is(vn-toasts, vn-top-toasts) li');

test.beforeEach(async ({ page }) => {
  // Keeps toasts open. On a busy machine, they would disappear before the test can check them.
  await page.addInitScript(() => {
    const { setTimeout } = window;
    // Only waits of exactly 5 or 10 seconds are dropped. They get the id 0, which belongs to no
    // timer, so clearing it does nothing.
    Object.assign(window, {
      setTimeout: (act: () => void, wait?: number) =>
        wait === 5_000 || wait === 10_000 ? 0 : setTimeout(act, wait),
    });
  });
});

test("toasts at the top don't overlap, stay inside the window, and appear above a dialog", async ({
  page,
}) => {
  for (const width of [1440, 390]) {
    await page.setViewportSize({ width, height: 844 });
    await enter(page, 'anna', '../development/context/1/showcase');
    // The pictures above the buttons move them while they load, and a press would be lost.
    await page.waitForLoadState('networkidle');
    for (const name of ['success', 'warning', 'error']) {
      await page.getByRole('button', { name, exact: true }).click();
    }
    await expect(notices(page)).toHaveCount(3);
    // The lowest y allowed for the next toast. If the first one is at 130 and 50 high, the second
    // must start at 180 or further down.
    let below = 130;
    for (const notice of await notices(page).all()) {
      const { x, y, width: own, height } = (await notice.boundingBox())!;
      expect(y).toBeGreaterThanOrEqual(below);
      expect([x >= 0, x + own <= width]).toEqual([true, true]);
      below = y + height;
    }
    // The loop only sets a lower limit, so the exact start needs its own check.
    expect((await notices(page).first().boundingBox())!.y).toBe(130);
  }
  await page.getByRole('button', { name: 'vn-shop-picture of a course' }).click();
  const remaining = dialog(page).getByRole('listitem');
  await expect(remaining).toHaveText(/three legs/);
  await expect(remaining.getByRole('img', { name: 'Errore' })).toBeVisible();
  await remaining.getByRole('button', { name: 'Chiudi' }).click();
  await expect(remaining).toHaveCount(0);
  await expect(dialog(page)).toBeVisible();
});

test('on a phone, toasts at the top stay there while others are above the tab row', async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 844 });
  await enter(page, 'anna', '../development/context/1/showcase');
  await chooseFromMenu(page, 'vn-task-panel li.card', '', 'Elimina');
  await clickInDialog(page, 'Sì');
  await expect(notices(page)).toHaveText(/Eliminato/);
  await page.getByRole('button', { name: 'success', exact: true }).click();
  await expect(notices(page)).toHaveCount(2);
  const [above, top] = [page.locator('vn-toasts li'), page.locator('vn-top-toasts li')];
  expect((await above.boundingBox())!.y).toBeGreaterThan(600);
  expect((await top.boundingBox())!.y).toBe(130);
});
