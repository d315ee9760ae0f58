/*
 * Opens the whole showcase, inside and outside of a box, and checks that its views fill with data,
 * its dialogs open and close, its requests are answered, and its search and accessibility hold up.
 * `collectRefusals` has to be called before the page is opened, as it hears only later responses.
 * `allFilled` then polls until no view reports a problem and no refusal has been collected. The
 * accessibility test calls it without refusals, just to wait for complete views.
 */
import type { Page } from '@playwright/test';

import { accessibilityErrors, coveredControls } from './barriers';
import { dialog, enter, expect, waitForShowcase, test } from './fixtures';

const BOX = '../development/context/1/showcase';
const ROOT = '../development/showcase';

/** Collects the error responses of the service, which have the status 200. */
function collectRefusals(page: Page): string[] {
  // The caller gets this array while it is still empty. The listener goes on filling it, so its
  // content counts only when it is read later.
  const refusals: string[] = [];
  page.on('response', async (response) => {
    // Reading a body can fail, for example after the page has moved on. Such a response becomes an
    // empty text and isn't counted as a refusal.
    const text = response.request().resourceType() === 'xhr' ? await response.text().catch(() => '') : '';
    if (text.startsWith('{"error"')) {
      refusals.push(`${response.url()}: ${text}`);
    }
  });
  return refusals;
}

/** Views that aren't filled with data, each with the reason. */
const unfilled = (page: Page): Promise<string[]> =>
  page.locator('vn-shown').evaluateAll((views) =>
    views.flatMap((view) => {
      const name = view.querySelector('h3')!.innerText;
      const failure = view.querySelector<HTMLElement>('vn-loading [role=alert]');
      if (failure) {
        return `${name}: ${failure.innerText}`;
      }
      // Comes after the check for a failure, because a failed view also contains `vn-loading` and
      // would otherwise be reported as waiting.
      if (view.ariaBusy === 'true' || view.querySelector('vn-loading, .place:empty')) {
        return `${name} still waits`;
      }
      const built = view.lastElementChild as HTMLElement;
      // Pictures and inputs have no text of their own, so they count as content by themselves. A
      // filled view returns an empty array, which `flatMap` removes, so an empty result means that
      // all views are filled.
      return built.querySelector('img, svg, canvas, input') || built.innerText ? [] : `${name} shows nothing`;
    }),
  );

async function allFilled(page: Page, refusals: readonly string[] = []): Promise<void> {
  // Without any view, the list of problems would be empty as well, and the poll would succeed
  // before anything is rendered.
  await page.locator('vn-shown').first().waitFor();
  // The views are rendered one after the other, which takes a while.
  await expect.poll(async () => [...refusals, ...(await unfilled(page))], { timeout: 60_000 }).toEqual([]);
}

for (const [place, address] of Object.entries({
  'showcase in a box': BOX,
  'showcase outside of boxes': ROOT,
})) {
  test(`${place}: each view shows its data, and each dialog opens and closes`, async ({ page }) => {
    const refusals = collectRefusals(page);
    await enter(page, 'anna', address);
    await allFilled(page, refusals);
    for (const opener of await page.locator('vn-opener button').all()) {
      const name = await opener.innerText();
      await opener.click();
      await expect(dialog(page), name).toBeVisible();
      await expect(dialog(page).locator('vn-loading')).toHaveCount(0);
      await expect(dialog(page).locator(':focus')).toBeAttached();
      const closeButton = dialog(page).getByRole('button', { name: 'Chiudi', exact: true });
      // Escape doesn't close the dialog for writing a message.
      await ((await closeButton.count()) > 0 ? closeButton.first().click() : page.keyboard.press('Escape'));
      await expect(dialog(page), name).toHaveCount(0);
      // Closing must give the focus back to the button that opened the dialog, so that keyboard
      // users keep their place.
      await expect(opener).toBeFocused();
      expect(refusals, name).toEqual([]);
    }
  });

  test(`${place}: the service answers every request that no view sends`, async ({ page }) => {
    const refusals = collectRefusals(page);
    await enter(page, 'anna', address);
    const requests = page.locator('vn-unsent-request');
    // Buttons with `aria-haspopup` open a confirmation, so they are left for the second round.
    const asked = requests.locator('button:not([aria-haspopup])');
    await expect(asked.first()).toBeVisible();
    for (const button of await asked.all()) {
      await button.click();
    }
    // Each answer appears in a region of its own. After the first round there must be as many
    // regions as pressed buttons, and after the second as many as requests.
    await expect(requests.getByRole('region')).toHaveCount(await asked.count());
    // Requests that change data ask for a confirmation first.
    for (const button of await requests.locator('button[aria-haspopup]').all()) {
      await button.click();
      await page.getByRole('alertdialog').getByRole('button', { name: 'Send' }).click();
    }
    await expect(requests.getByRole('region')).toHaveCount(await requests.count());
    expect(refusals).toEqual([]);
  });
}

for (const width of [390, 1440]) {
  test(`the showcase is accessible in both languages, at ${width} pixels`, async ({ page }) => {
    await page.setViewportSize({ width, height: 844 });
    await enter(page, 'anna', BOX);
    for (const language of ['it', 'en']) {
      // The language is only stored here; the page takes it up with the reload.
      await page.evaluate((language) => localStorage.setItem('LANG_CODE', language), language);
      await page.reload();
      await waitForShowcase(page);
      await allFilled(page);
      await expect(page.locator('html')).toHaveAttribute('lang', language);
      expect([...(await accessibilityErrors(page)), ...(await coveredControls(page))]).toEqual([]);
      // An `ariaLevel` takes precedence over the tag, whose second character is the level: `h3`
      // gives 3.
      const levels = await page
        .locator('main :is(h1, h2, h3, h4, h5, h6)')
        .evaluateAll((headings) => headings.map((one) => Number(one.ariaLevel ?? one.localName[1])));
      // A heading may be at most one level deeper than the one before it, and the first one must
      // have level 1. Of 1, 2, 4, the 4 is reported because it exceeds 2 + 1, whereas going back
      // from 4 to 2 is fine.
      expect(levels.filter((level, at) => level > (levels[at - 1] ?? 0) + 1)).toEqual([]);
    }
  });
}

test('finds views by name or description, and keeps the search after a reload', async ({ page }) => {
  await enter(page, 'anna', BOX);
  const field = page.getByRole('combobox', { name: 'Find by name' });
  const names = page.locator('main').getByRole('heading', { level: 3 }).filter({ visible: true });
  // Capitals find a name in small letters. The check below also requires a single visible heading,
  // since one pattern can't match several elements.
  await field.fill('EMPTY');
  await expect(names).toHaveText(/empty/);
  await page.reload();
  await waitForShowcase(page);
  await expect(names).toHaveText(/empty/);
  // Only matching views are rendered, so that developers don't wait for all of them after each change.
  await expect(page.locator('vn-shown [ng-version]')).toHaveCount(1);
  // The search covers the buttons that open dialogs, too: this word leaves no heading of a view,
  // but one button.
  await field.fill('lightbox');
  await expect(names).toHaveCount(0);
  await expect(page.locator('vn-opener button').filter({ visible: true })).toHaveText(/^vn-image-display/);
  await field.fill('no such thing');
  await expect(page.getByText('Nothing has this name here.')).toBeVisible();
});
