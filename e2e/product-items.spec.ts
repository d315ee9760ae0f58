import type { Page } from '@playwright/test';

import { ok, tap } from './deeds/steps';
import { dialog, enter, expect, hold, press, test } from './fixtures';

/** The farm shop of Frandoli, where Anna may change everything and Carla only reads. */
const FARM = 'context/9/products';
const rows = (page: Page) => page.getByRole('table', { name: 'Elenco articoli' }).locator('tbody tr');
const search = (page: Page) => page.getByPlaceholder('Cerca articoli');
const toasts = (page: Page) => page.locator('vn-toasts');

test.describe('items', () => {
  test('one is found by a few letters, published with one tap, and opened', async ({ page, service }) => {
    await page.setViewportSize({ width: 390, height: 844 });
    await enter(page, 'anna', `${FARM}/items`);
    await expect(rows(page).first()).toBeVisible();
    await search(page).fill('8 natale');
    const item = rows(page).filter({ hasText: 'Cassetta di Natale' });
    await expect(rows(page)).toHaveCount(1);
    await expect(item).toContainText('49,00');
    expect(await service.requests('context/9/simple-products')).toHaveLength(1);

    const publish = item.getByRole('button', { name: /^Pubblica:/ });
    const sent = { path: 'store/product/type/simple/id/*/publish', times: 1 };
    await service.answer({ ...sent, refuse: { error: 'Non ora' } });
    await publish.click();
    await expect(page.getByRole('alertdialog')).toContainText('Non ora');
    await ok(page).click();
    await expect(item).toContainText('Ancora da pubblicare');
    await service.answer({ ...sent, delay: 300 });
    await publish.dblclick();
    await expect(item.getByRole('button', { name: /^Nascondi:/ })).toBeVisible();
    await expect(item).toContainText('Pubblicato');
    expect(await service.requests(/simple\/id\/\d+\/(un)?publish$/)).toHaveLength(2);

    // Anywhere on the card.
    await item.getByText('49,00').click();
    await expect(dialog(page)).toBeVisible();
    await page.keyboard.press('Escape');
    await search(page).fill('ananas');
    await press(page.getByRole('button', { name: 'Svuota la ricerca' }));
    await expect(search(page)).toBeFocused();
    await expect(rows(page).nth(1)).toBeVisible();
  });

  test('a list that did not come is asked for again; an empty one leads to the first item', async ({
    page,
    elsewhere,
    service,
  }) => {
    await service.answer({
      path: 'context/*/simple-products',
      times: 1,
      refuse: { error: 'Magazzino chiuso' },
    });
    await enter(page, 'anna', 'context/31/products/items');
    await expect(page.getByRole('main').getByRole('alert')).toContainText('Magazzino chiuso');
    await expect(page.getByText('Nessun articolo.')).toHaveCount(0);
    await page.getByRole('button', { name: 'Riprova' }).click();
    await expect(page.getByText('Nessun articolo.')).toBeVisible();
    await page.getByRole('main').getByRole('button', { name: 'Crea Articolo' }).click();
    await expect(dialog(page)).toBeVisible();

    await enter(elsewhere, 'carla', `${FARM}/items`);
    const table = elsewhere.getByRole('table', { name: 'List of Items' });
    await expect(table).toContainText('Published');
    await expect(table.getByRole('button')).toHaveCount(0);
    await expect(
      elsewhere.getByRole('main').getByRole('button', { name: 'Create Product Item' }),
    ).toHaveCount(0);
  });

  test('of hundreds those are drawn that come near the window', async ({ page }) => {
    await enter(page, 'anna', 'context/30/products/items');
    await expect(rows(page).nth(30)).toBeAttached();
    for (const due of [100, 150]) {
      expect(await rows(page).count()).toBeLessThan(due);
      await expect(async () => {
        await rows(page).last().scrollIntoViewIfNeeded();
        expect(await rows(page).count()).toBeGreaterThan(due);
      }).toPass({ intervals: [50] });
    }
  });
});

test.describe('the picture of a product', () => {
  const change = (page: Page) =>
    page.getByRole('button', { name: /^Aggiungi\/Cambia immagine: Cassetta di Natale/ });
  const card = (page: Page) => page.locator('vn-offer-card', { hasText: 'Cassetta di Natale' });
  const SAVED = 'store/product/type/configurable/id/*';

  async function cut(page: Page): Promise<void> {
    const buffer = await page.screenshot({ clip: { x: 0, y: 0, width: 300, height: 200 } });
    await change(page).click();
    const file = { name: 'natale.png', mimeType: 'image/png', buffer };
    await dialog(page).locator('input[type=file]').setInputFiles(file);
    await tap(page, 'Ritaglia');
  }

  test('can be saved again as it was cut, and shows at once', async ({ page, service }) => {
    await service.answer({ path: SAVED, method: 'PUT', times: 1, refuse: { error: 'Troppo verde' } });
    await enter(page, 'anna', FARM);
    await cut(page);
    await expect(dialog(page).getByRole('alert')).toHaveText('Troppo verde');
    await tap(page, 'Ritaglia');
    await expect(dialog(page)).toHaveCount(0);
    await expect(card(page).locator('img')).toHaveAttribute('src', /\/uploaded\/[^?]+\?cb=\d+$/);
    const [upload] = await service.requests('user/upload');
    expect(upload.body).toMatchObject({
      userAction: 'courseCover',
      serviceId: expect.stringMatching(/^\d+$/),
    });
  });

  test('is saved for whoever closes its dialog, or else they are told', async ({ page, service }) => {
    await enter(page, 'anna', FARM);
    const save = await hold(page, '**/user/upload');
    await Promise.all([page.waitForRequest('**/user/upload'), cut(page)]);
    await page.keyboard.press('Escape');
    await expect(dialog(page)).toHaveCount(0);
    await save();
    await expect(card(page).locator('img')).toHaveAttribute('src', /\/uploaded\//);

    const refuse = await hold(page, `**/${SAVED}`);
    await service.answer({ path: SAVED, method: 'PUT', times: 1, refuse: { error: 'Troppo verde' } });
    await Promise.all([page.waitForRequest(`**/${SAVED}`), cut(page)]);
    await page.keyboard.press('Escape');
    await expect(dialog(page)).toHaveCount(0);
    await refuse();
    await expect(toasts(page)).toContainText('Troppo verde');
  });
});
