/*
 * Takes screenshots of the users' hours in Italian and English, each at phone and desktop size, at
 * the top and after scrolling 900 pixels, for someone to look at. Apart from waiting for content
 * it compares nothing.
 */
import { test } from './callers';
import { dateOf } from '../service/data/days';
import { dialog, enter, expect } from './fixtures';

const day = process.env['DAY'] ?? dateOf('-3');
for (const [lang, width, height] of [['it', 1440, 900], ['en', 390, 844], ['en', 1440, 900], ['it', 390, 844]] as const) {
  test(`${lang} ${width}`, async ({ page }) => {
    await page.setViewportSize({ width, height });
    await enter(page, 'anna', 'context/102');
    await expect(page.getByRole('banner')).toBeVisible();
    // The storage belongs to the app's origin, so a page of the app must be open first. The next
    // `goto` loads the app anew with both values.
    await page.evaluate(([day, lang]) => { localStorage.setItem('morvikFilterDate', day); localStorage.setItem('LANG_CODE', lang); }, [day, lang] as const);
    await page.goto('context/102/morvik-users-hours');
    await expect(page.locator('vn-table h3').first()).toBeVisible();
    await page.waitForTimeout(500);
    await page.screenshot({ path: `/tmp/look/pairs/hours-${lang}-${width}.png` });
    await page.locator('.main-left, main').first().evaluate((e) => e.scrollBy(0, 900));
    await page.waitForTimeout(300);
    await page.screenshot({ path: `/tmp/look/pairs/hours-${lang}-${width}-b.png` });
    void dialog;
  });
}
