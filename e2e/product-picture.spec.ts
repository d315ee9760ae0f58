/*
 * Changes a product's picture and checks what becomes of it when saving is refused or the dialog
 * is closed too early. Saving involves an upload and a PUT of the product, and the tests refuse or
 * hold back these requests to reach the moments in between. The result is then read from the
 * product's card, the dialog or the toasts.
 */
import type { Page } from '@playwright/test';

import { clickInDialog } from './deeds/steps';
import { dialog, enter, expect, hold, test } from './fixtures';

const FARM = 'context/9/products';
const change = (page: Page) =>
  page.getByRole('button', { name: /^Aggiungi\/Cambia immagine: Cassetta di Natale/ });
const card = (page: Page) => page.locator('vn-offer-card', { hasText: 'Cassetta di Natale' });
const SAVED = 'store/product/type/configurable/id/*';

/**
 * Uses a 300 by 200 piece of the page itself as the picture, so that no image file is needed. It
 * doesn't wait for the picture to be saved, which leaves the callers free to act meanwhile.
 */
async function cropPicture(page: Page): Promise<void> {
  const buffer = await page.screenshot({ clip: { x: 0, y: 0, width: 300, height: 200 } });
  await change(page).click();
  const file = { name: 'natale.png', mimeType: 'image/png', buffer };
  await dialog(page).locator('input[type=file]').setInputFiles(file);
  await clickInDialog(page, 'Ritaglia');
}

test('keeps the cropped picture for a retry after a refusal, and shows it once it is saved', async ({
  page,
  service,
}) => {
  await service.answer({ path: SAVED, method: 'PUT', times: 1, refuse: { error: 'Troppo verde' } });
  await enter(page, 'anna', FARM);
  await cropPicture(page);
  await expect(dialog(page).getByRole('alert')).toHaveText('Troppo verde');
  // No file is chosen again, so this works only if the dialog has kept the picture.
  await clickInDialog(page, 'Ritaglia');
  await expect(dialog(page)).toHaveCount(0);
  await expect(card(page).locator('img')).toHaveAttribute('src', /\/uploaded\/[^?]+\?cb=\d+$/);
  const sizeOf = (picture: HTMLImageElement) => [picture.naturalWidth, picture.naturalHeight];
  // The natural size is 0 until the image has loaded, hence the polling. The 300 by 200 picture
  // ends up as a square of 500.
  await expect.poll(() => card(page).locator('img').evaluate(sizeOf)).toEqual([500, 500]);
  const [upload] = await service.requests('user/upload');
  expect(upload.body).toMatchObject({
    userAction: 'courseCover',
    serviceId: expect.stringMatching(/^\d+$/),
  });
});

test("saves a product's picture even if the dialog was closed, or shows why it failed", async ({
  page,
  service,
}) => {
  await enter(page, 'anna', FARM);
  const save = await hold(page, '**/user/upload');
  // Waiting starts together with the clicks, because a request sent before the wait began would be
  // missed.
  await Promise.all([page.waitForRequest('**/user/upload'), cropPicture(page)]);
  await page.keyboard.press('Escape');
  await expect(dialog(page)).toHaveCount(0);
  await save();
  await expect(card(page).locator('img')).toHaveAttribute('src', /\/uploaded\//);

  const refuse = await hold(page, `**/${SAVED}`);
  await service.answer({ path: SAVED, method: 'PUT', times: 1, refuse: { error: 'Troppo verde' } });
  await Promise.all([page.waitForRequest(`**/${SAVED}`), cropPicture(page)]);
  await page.keyboard.press('Escape');
  await expect(dialog(page)).toHaveCount(0);
  await refuse();
  // The dialog is gone by now, so the reason has to appear outside it.
  await expect(page.locator('vn-toasts')).toContainText('Troppo verde');
});
