/*
 * Creates a product and two items in a shop through its dialogs, and then compares what the
 * service was sent. The fees of the first item are calculated by pressing buttons, those of the
 * second without them, and both must arrive as the same numbers. The locators look inside
 * whichever dialog is open, so they serve each form in turn.
 */
import type { SimpleProductForm } from '../src/contract/store';
import { beginItem, chooseProduct, fillIn } from './deeds/items';
import { dialog, enter, expect, press, showTab, test } from './fixtures';

test('the first product and items of a new shop can be created and published without a reload', async ({
  page,
  service,
}) => {
  const field = (name: string) => dialog(page).getByRole('textbox', { name });
  // Exact, because a name otherwise also matches as a part of longer ones, and a click fails if it
  // finds several buttons.
  const button = (name: string) => dialog(page).getByRole('button', { name, exact: true });
  await enter(page, 'anna', 'context/31/products');
  // A property of the window is lost when the document is loaded anew, so finding it at the end
  // proves that there was no reload.
  await page.evaluate(() => Object.assign(window, { isSamePage: true }));

  await page.getByRole('main').getByRole('button', { name: 'Crea Prodotto' }).click();
  await dialog(page).getByRole('radio').first().check();
  await button('Procedi').click();
  await dialog(page).getByLabel('Seleziona la categoria').selectOption('Frutta e verdura');
  await dialog(page).getByRole('checkbox', { name: 'Inglese' }).check();
  await field('Nome del prodotto').fill('Cassetta d’inverno');
  await showTab(dialog(page), 'Inglese');
  // Each language has a field with this label. Locators by role skip hidden elements, so this one
  // finds the field of the tab just shown.
  await field('Nome del prodotto').fill('Winter box');
  await button('Salva').click();
  const card = page.locator('li.card', { hasText: 'Cassetta d’inverno' });
  await press(card.getByRole('button', { name: /^Pubblica:/ }));
  await expect(card.getByRole('button', { name: /^Ritira:/ })).toBeVisible();

  await showTab(page, 'Articoli');
  await beginItem(page);
  await chooseProduct(page, 'Cassetta');
  await button('Prossimo').click();
  await field('Nome').fill('Per due');
  await fillIn(page);
  await field('Prezzo').fill('12');
  await press(button('Calcola: Commissione logistica'));
  await expect(dialog(page).getByText('5,00 €')).toBeVisible();
  await press(button('Calcola: Commissione marketing'));
  await expect(dialog(page).getByText('1,20 €')).toBeVisible();
  await button('Salva').click();
  const row = page.getByRole('row', { name: 'Per due' });
  await press(row.getByRole('button', { name: /^Pubblica:/ }));
  await expect(row.getByRole('button', { name: /^Ritira:/ })).toBeVisible();

  // The service calculates the fees of the second item, although the user hasn't asked for them.
  await beginItem(page);
  await chooseProduct(page, 'Cassetta');
  await button('Prossimo').click();
  await field('Nome').fill('Per quattro');
  await fillIn(page);
  // Written differently from the "12" above on purpose of the comparison below: both must be sent
  // as the number 12.
  await field('Prezzo').fill('12.00');
  await button('Salva').click();
  await expect(page.getByRole('row', { name: 'Per quattro' })).toBeVisible();

  const sent = (await service.requests('store/product/type/simple')).map(({ body }) => body['product']);
  // The price is in euros but the fees are in cents: 5,00 € is sent as 500, and 1,20 € as 120.
  const fees = { price: 12, logistics_fee: 500, marketing_fee: 120 } satisfies Partial<
    SimpleProductForm['product']
  >;
  // Exactly two requests may have been sent, so an item that was saved twice would fail here.
  // Other properties of the products are ignored.
  expect(sent).toEqual([expect.objectContaining(fees), expect.objectContaining(fees)]);
  expect(await page.evaluate(() => 'isSamePage' in window)).toBe(true);
});
