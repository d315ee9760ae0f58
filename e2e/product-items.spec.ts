/*
 * Drives the list of items as two users: one searches, publishes and opens an item on a narrow
 * screen, the other has a change refused by the service. The tests first tell the service how to
 * answer the next matching request, then act on the page, so the order of these two steps matters.
 * Assertions on the page wait for the outcome, and the recorded requests then show how often the
 * service was really asked.
 */
import type { Page } from '@playwright/test';

import { okButton } from './deeds/steps';
import { Ear } from './ear';
import { dialog, enter, expect, press, test } from './fixtures';

/** Path of the products in the box "Orto Frandoli". Anna may edit them, Carla may not. */
const FARM = 'context/9/products';
/**
 * Counting only the rows of the table body leaves the header out, so a count of 1 means one item.
 */
const rows = (page: Page) => page.getByRole('table', { name: 'Elenco articoli' }).locator('tbody tr');
const search = (page: Page) => page.getByPlaceholder('Cerca articoli');

test('searches items, publishes one with one tap, and opens it', async ({ page, service }) => {
  await page.setViewportSize({ width: 390, height: 844 });
  const ear = await Ear.at(page);
  await enter(page, 'anna', `${FARM}/items`);
  await expect(rows(page).first()).toBeVisible();
  await search(page).pressSequentially('8 natale');
  await ear.hears('Risultati per “8 natale”: 1');
  const item = rows(page).filter({ hasText: 'Cassetta di Natale' });
  await expect(rows(page)).toHaveCount(1);
  await expect(item).toContainText('49,00');
  // The eight characters are typed one by one, yet the list is requested just once for the whole
  // search.
  expect(await service.requests('context/9/simple-products')).toHaveLength(1);

  const publish = item.getByRole('button', { name: /^Pubblica:/ });
  // Both answers below reuse this, so the refusal and the delay apply to one publish request each,
  // whatever the item's id.
  const sent = { path: 'store/product/type/simple/id/*/publish', times: 1 };
  await service.answer({ ...sent, refuse: { error: 'Non ora' } });
  await publish.click();
  await expect(page.getByRole('alertdialog')).toContainText('Non ora');
  await okButton(page).click();
  await expect(item).toContainText('Ancora da pubblicare');
  await service.answer({ ...sent, delay: 300 });
  // The delay keeps the first request pending while the second click lands.
  await publish.dblclick();
  await expect(item.getByRole('button', { name: /^Ritira:/ })).toBeVisible();
  await expect(item).toContainText('Pubblicato');
  // One refused attempt and one double click make 1 + 1 = 2 requests. The pattern also covers
  // unpublish, so a second click that withdrew the item would give 3.
  expect(await service.requests(/simple\/id\/\d+\/(un)?publish$/)).toHaveLength(2);

  // A click anywhere in the row opens the item.
  await item.getByText('49,00').click();
  await expect(dialog(page)).toBeVisible();
  await page.keyboard.press('Escape');
  await search(page).fill('ananas');
  await press(page.getByRole('button', { name: 'Svuota la ricerca' }));
  await expect(search(page)).toBeFocused();
  await expect(rows(page).nth(1)).toBeVisible();
});

test('failed items can be retried or created, and a refused change stays in the form', async ({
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
  // A failed load must not look like an empty list, which is what the same page shows after the
  // retry.
  await expect(page.getByText('Nessun articolo.')).toHaveCount(0);
  const create = page.getByRole('main').getByRole('button', { name: 'Crea Articolo' });
  await expect(create).toBeVisible();
  await page.getByRole('button', { name: 'Riprova' }).click();
  await expect(page.getByText('Nessun articolo.')).toBeVisible();
  await create.click();
  await expect(dialog(page)).toBeVisible();

  await enter(elsewhere, 'carla', `${FARM}/items`);
  await press(elsewhere.getByRole('button', { name: /^edit: Cassetta di Natale/ }).first());
  const price = dialog(elsewhere).getByRole('textbox', { name: 'Price' });
  await price.fill('1.50');
  await press(dialog(elsewhere).getByRole('button', { name: 'Save' }));
  await expect(dialog(elsewhere).getByRole('alert')).toContainText("You can't create or edit");
  await expect(price).toHaveValue('1.50');
});
