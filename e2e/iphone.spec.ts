/*
 * Checks what an iPhone does to the page in an emulated browser: which controls its notch and home
 * indicator would cover, and where the focus goes when a dialog closes. The first test runs once
 * per orientation and compares the edges of controls with the insets it has set. The second
 * imitates Safari's handling of clicks with a script in the page.
 */
import type { Locator } from '@playwright/test';

import { dialog, enter, expect, test } from './fixtures';

const picture = 'Immagine 2/3';

for (const { way, width, height, covered } of [
  { way: 'upright', width: 390, height: 844, covered: { top: 47, right: 0, bottom: 34, left: 0 } },
  { way: 'sideways', width: 844, height: 390, covered: { top: 0, right: 47, bottom: 21, left: 47 } },
]) {
  test(`the notch and the home indicator of an iPhone held ${way} cover no bar`, async ({ page }) => {
    /** Controls that lie partly below what the iPhone covers. */
    const hidden = (controls: Locator) =>
      controls.filter({ visible: true }).evaluateAll(
        (all, { top, right, bottom, left }) =>
          all
            .filter((control) => {
              // Upright, the free area ends at 844 - 34 = 810, so a button whose bottom is at 811
              // is returned by its label. An empty list means that nothing is covered.
              const area = control.getBoundingClientRect();
              return (
                area.top < top ||
                area.right > innerWidth - right ||
                area.bottom > innerHeight - bottom ||
                area.left < left
              );
            })
            .map((control) => control.ariaLabel ?? control.textContent),
        covered,
      );
    await page.setViewportSize({ width, height });
    const browser = await page.context().newCDPSession(page);
    await browser.send('Emulation.setSafeAreaInsetsOverride', { insets: covered });
    await enter(page, 'anna', 'context/110?message=true');
    await expect(page.getByRole('banner').getByRole('link').first()).toBeVisible();
    expect(await hidden(page.getByRole('banner').locator('a, button'))).toEqual([]);
    expect(await hidden(page.getByRole('navigation').locator('a, button'))).toEqual([]);
    await page.getByRole('button', { name: picture }).click();
    await expect(dialog(page).getByText('2/3')).toBeVisible();
    expect(await hidden(dialog(page).getByRole('button'))).toEqual([]);
    await browser.send('Emulation.setSafeAreaInsetsOverride', { insets: {} });
  });
}

test("returns the focus to the clicked button, although Safari doesn't give it the focus", async ({
  page,
}) => {
  // Has to be registered before `enter`, as it runs only in documents that load afterwards.
  await page.addInitScript(() => {
    addEventListener('mousedown', (event) => {
      const control = (event.target as Element).closest('a, button');
      if (control) {
        // Keeps the browser from focusing the pressed control. The focus goes to the nearest
        // ancestor with a `tabindex` instead, or nowhere.
        event.preventDefault();
        (document.activeElement as HTMLElement).blur();
        control.parentElement?.closest<HTMLElement>('[tabindex]')?.focus({ preventScroll: true });
      }
    });
  });
  await enter(page, 'anna', 'context/110');
  for (const name of [picture, 'Scrivi un messaggio']) {
    const opener = page.getByRole('button', { name });
    await opener.click();
    await dialog(page).getByRole('button', { name: 'Chiudi', exact: true }).click();
    await expect(dialog(page)).toBeHidden();
    await expect(opener).toBeFocused();
  }
});
