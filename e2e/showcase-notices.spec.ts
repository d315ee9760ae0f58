import { dialog, enter, expect, test } from './fixtures';

test('notices at the top stand below each other inside the window, and above a dialog', async ({ page }) => {
  // On a busy machine they would be gone before they are looked at.
  await page.addInitScript(() => {
    const { setTimeout } = window;
    Object.assign(window, {
      setTimeout: (act: () => void, wait?: number) => (wait === 5000 ? 0 : setTimeout(act, wait)),
    });
  });
  for (const width of [1440, 390]) {
    await page.setViewportSize({ width, height: 844 });
    await enter(page, 'anna', '../development/context/1/showcase');
    for (const name of ['success', 'warning', 'error']) {
      await page.getByRole('button', { name, exact: true }).click();
    }
    const notices = page.locator('vn-toasts li');
    await expect(notices).toHaveCount(3);
    let below = 130;
    for (const notice of await notices.all()) {
      const { x, y, width: own, height } = (await notice.boundingBox())!;
      expect(y).toBeGreaterThanOrEqual(below);
      expect([x >= 0, x + own <= width]).toEqual([true, true]);
      below = y + height;
    }
    expect((await notices.first().boundingBox())!.y).toBe(130);
  }
  await page
    .locator('vn-shown, vn-opener', { hasText: 'vn-shop-picture of a course' })
    .getByRole('button')
    .click();
  const left = dialog(page).getByRole('listitem');
  await expect(left).toHaveText(/three legs/);
  await expect(left.getByRole('img', { name: 'Errore' })).toBeVisible();
  await left.getByRole('button', { name: 'Chiudi' }).click();
  await expect(left).toHaveCount(0);
  await expect(dialog(page)).toBeVisible();
});
