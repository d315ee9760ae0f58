/*
 * Checks the cards of a shop's products: publishing and withdrawing, the ways to open a product,
 * what users with different rights see, failed loads, and a very long list. The tests find a card
 * by its title and then work with the buttons inside it, whose names contain the title too. Texts
 * are Italian or English depending on the user who enters. Where timing or failures matter, the
 * service is told how to answer before the page sends its request.
 */
import type { Page } from '@playwright/test';

import { test } from './callers';
import { dialog, enter, expect, showTab } from './fixtures';

/** Id of the box "Orto Frandoli". Anna is an administrator, Bruno offers products, and Carla is a customer. */
const FARM = 9;
const app = `context/${FARM}/products`;

/**
 * The title matches any part of a card's text, so it has to be one that no other card shown
 * contains.
 */
const card = (page: Page, title: string) => page.locator('vn-offer-card').filter({ hasText: title });
const draft = 'Ancora da pubblicare';

test("a product is published with one click, and a double click doesn't withdraw it", async ({
  page,
  service,
}) => {
  await enter(page, 'anna', app);
  const hamper = card(page, 'Cassetta di Natale');
  const publish = hamper.getByRole('button', { name: 'Pubblica: Cassetta di Natale' });
  const withdraw = hamper.getByRole('button', { name: 'Ritira: Cassetta di Natale' });
  await expect(hamper).toContainText(draft);
  // With the answer delayed, the second click of the double click comes before the product counts
  // as published.
  await service.answer({ path: 'store/product/type/configurable/id/*/publish', times: 1, delay: 300 });
  await publish.dblclick();
  // The button that was clicked gives way to this one, and keyboard users must not lose their
  // place.
  await expect(withdraw).toBeFocused();
  await expect(hamper).not.toContainText(draft);
  const sent = await service.requests(/^store\/product\/type\/configurable\/id\/\d+\/(un)?publish$/);
  // Keeps the last part of each path, so that ".../id/7/publish" becomes "publish". A list with
  // exactly this one entry rules out both a second publish and an unpublish.
  expect(sent.map(({ path }) => path.split('/').at(-1))).toEqual(['publish']);
  // Publishing updates the card without loading the whole shop again.
  expect(await service.requests(`context/${FARM}/store`)).toHaveLength(1);
  await withdraw.click();
  await expect(hamper).toContainText(draft);
});

test("opens a product's page in the shop, its form and its picture", async ({ page }) => {
  await enter(page, 'anna', `${app}?q=Ricotta`);
  const cheese = card(page, 'Ricotta');
  await cheese.getByRole('button', { name: 'Modifica prodotto: Ricotta' }).click();
  await expect(dialog(page)).toBeVisible();
  await page.keyboard.press('Escape');
  await cheese.getByRole('button', { name: 'Aggiungi/Cambia immagine: Ricotta' }).click();
  await expect(dialog(page)).toContainText('Ricotta');
  await page.keyboard.press('Escape');
  await expect(dialog(page)).toHaveCount(0);
  // Stands in for the shop's page, so the test checks just that an address ending in a product's
  // number is opened.
  await page.route(/\/product\/\d+$/, (route) => route.fulfill({ body: 'Ricotta di capra' }));
  // The title, the button and the picture all lead to the same page. The title needs an exact
  // name, since "Ricotta" is also part of the other buttons' names.
  for (const opener of [
    cheese.getByRole('button', { name: 'Ricotta', exact: true }),
    cheese.getByRole('button', { name: 'Vedi prodotto: Ricotta' }),
    cheese.locator('vn-avatar'),
  ]) {
    await opener.click();
    await expect(page.getByText('Ricotta di capra')).toBeVisible();
    // The locators are looked up anew at each use, so the next opener works on the list that is
    // shown after going back.
    await page.goBack();
  }
});

test('users who may not edit can publish products and change pictures, but see no settings', async ({
  page,
  elsewhere,
}) => {
  await enter(page, 'carla', `${app}/product-settings`);
  // The address asks for the settings, but the list of tabs must match exactly and has none for
  // them, so the first tab is selected instead.
  await expect(page.getByRole('tab')).toHaveText(['Products', 'Items', 'Orders']);
  await expect(page.getByRole('tab', { name: 'Products' })).toHaveAttribute('aria-selected', 'true');
  await expect(page.getByRole('main').getByRole('button', { name: 'Create Product' })).toBeVisible();
  const hamper = card(page, 'Cassetta di Natale');
  await hamper.getByRole('button', { name: 'Publish: Cassetta di Natale' }).click();
  // This button exists only once the product is published, so the click itself waits for the first
  // change to finish. Afterwards the product is a draft again.
  await hamper.getByRole('button', { name: 'Unpublish: Cassetta di Natale' }).click();
  await expect(hamper).toContainText('Not published yet');
  await expect(hamper.getByRole('button', { name: 'View Product: Cassetta di Natale' })).toBeVisible();
  await expect(page.getByRole('button', { name: /^Edit/ })).toHaveCount(0);
  await hamper.getByRole('button', { name: 'Add/Change Image: Cassetta di Natale' }).click();
  await expect(dialog(page)).toContainText('Cassetta di Natale');

  // Bruno looks after the products, and decides who else does.
  await enter(elsewhere, 'bruno', `${app}/product-settings`);
  await elsewhere.getByRole('switch', { name: 'Clienti del sabato' }).check();
  // Once the progress bar is gone, the switch must still be on.
  await expect(elsewhere.getByRole('progressbar')).toHaveCount(0);
  await expect(elsewhere.getByRole('switch', { name: 'Clienti del sabato' })).toBeChecked();
  await showTab(elsewhere, 'Prodotti');
  await expect(elsewhere.getByRole('button', { name: 'Modifica prodotto: Cavolo nero' })).toBeVisible();
});

test('shows why a shop failed to load, and an empty one offers to create the first product', async ({
  page,
  service,
}) => {
  // Applies to one request only, so that the retry below gets the shop's real, empty list.
  await service.answer({ path: 'context/31/store', refuse: { error: 'Inventario in corso' }, times: 1 });
  await enter(page, 'anna', 'context/31/products');
  await expect(page.getByRole('main').getByRole('alert')).toHaveText('Inventario in corso');
  await expect(page.getByRole('main').getByRole('button', { name: 'Crea Prodotto' })).toBeVisible();
  await page.getByRole('button', { name: 'Riprova' }).click();
  await expect(page.getByText('Puoi creare qui il tuo primo prodotto')).toBeVisible();
  await page.getByRole('main').getByRole('button', { name: 'Crea Prodotto' }).click();
  await expect(page.locator('vn-edit-product')).toHaveCount(1);
  // The form must open from its own address as well as from the button, and just once in either
  // case.
  await page.goto('context/31/products/new');
  await expect(page.locator('vn-edit-product')).toHaveCount(1);

  // The settings fail on their own here: the shop has already loaded, and the retry concerns this
  // tab.
  await service.answer({ path: 'courses/setting/*/*', refuse: { error: 'Torna domani' }, times: 1 });
  await page.goto('context/31/products/product-settings');
  await expect(page.getByRole('main').getByRole('alert')).toHaveText('Torna domani');
  await page.getByRole('button', { name: 'Riprova' }).click();
  await expect(page.getByRole('switch', { name: 'Membri' })).toBeVisible();
});

test('renders only the visible ones of 500 products, and loads only their pictures', async ({ page }) => {
  // A set counts a picture once even if it is requested repeatedly. The listener is added before
  // the page opens, so that no early request is missed.
  const pictures = new Set<string>();
  page.on('request', (request) => request.resourceType() === 'image' && pictures.add(request.url()));
  // Searches for the last product, so that the full list is loaded only when the search is cleared.
  await enter(page, 'anna', 'context/30/products?q=Farina di farro macinata a pietra, Cascina Morlana');
  const cards = page.locator('vn-offer-card');
  await expect(cards).toHaveCount(1);
  await page.getByRole('main').getByRole('button', { name: 'Svuota' }).click();
  let before = 1;
  await expect.poll(() => cards.count()).toBeGreaterThan(before);
  // Compares the last count with the new one and remembers the new one in the same step. If 1 card
  // becomes 12, the first call yields 1 < 12, true, and the next one 12 < 12, false, which means
  // that the list has settled.
  const hasGrown = async () => before < (before = await cards.count());
  // The pause between two calls gives the page time to add cards; without it, two quick counts
  // could be equal too early.
  await expect.poll(hasGrown, { intervals: [500] }).toBe(false);
  expect(before).toBeLessThan(50);
  // This includes every image that the page requests, not just those of products.
  expect(pictures.size).toBeLessThan(100);
  await cards.last().scrollIntoViewIfNeeded();
  // Here "before" is the settled count, so scrolling must have added cards.
  await expect.poll(() => cards.count()).toBeGreaterThan(before);
});
