/*
 * Tests the form for items of a shop in a real page: creating an item, changing its price, and
 * recovering from failed requests. The tests prepare data through signed-in callers, operate the
 * form mostly by keyboard, and then compare the requests that the service has received, or the
 * stored item, with what was typed. Answers that are to fail or to come late are arranged before
 * the step that needs them.
 */
import type { Page } from '@playwright/test';

import type { SimpleProduct } from '../src/contract/store';
import { accessibilityErrors } from './barriers';
import { test } from './callers';
import { beginItem, chooseProduct, createItem, fillIn } from './deeds/items';
import { dialog, enter, expect, hold, press, showTab } from './fixtures';

const SHOP = 'context/9/products/items';

/**
 * Without `exact`, the name may be any part of a label, in any case. Buttons have to match as a
 * whole.
 */
const field = (page: Page, name: string) => dialog(page).getByRole('textbox', { name });
const button = (page: Page, name: string) => dialog(page).getByRole('button', { name, exact: true });

test('creates an item of a product once, with fees for its final price; going back keeps the input', async ({
  page,
  service,
  signedIn,
}) => {
  // English as the default language decides which tab the form opens first, and later which name
  // becomes the `group_name`.
  const chutney = {
    title: { it: 'Mostarda di mele', en: 'Apple chutney' },
    default_language: 'en',
    category_id: 31,
    context_id: 9,
    cluster: '4',
  };
  const form = { product: chutney, acceptedRule: 'no' };
  await (await signedIn('anna')).ask('POST', 'store/product/type/configurable', form);
  await enter(page, 'anna', SHOP);
  await beginItem(page);
  await press(button(page, 'Prossimo'));
  await expect(dialog(page).getByRole('combobox')).toBeFocused();
  await chooseProduct(page, 'Apple');
  await press(button(page, 'Prossimo'));
  // The tab of the product's default language.
  await expect(dialog(page).getByRole('tab', { name: 'Inglese', selected: true })).toBeVisible();
  await expect(field(page, 'Nome')).toBeFocused();
  await page.keyboard.type('Two jars');
  await showTab(dialog(page), 'Italiano');
  await field(page, 'Nome').fill('Due vasetti');
  await fillIn(page);
  // In Italian the point separates thousands, but it could also be meant as a decimal point. The
  // form has to ask, and to return the focus to the field, instead of choosing a value.
  await field(page, 'Altezza').fill('1.250');
  await press(button(page, 'Salva'));
  await expect(field(page, 'Altezza')).toBeFocused();
  await expect(dialog(page)).toContainText('Numero ambiguo: intendi 1250 o 1,25?');
  await field(page, 'Altezza').fill('20');
  // The comma is the decimal separator here, so this is 5 cents, below the minimum of 10.
  await field(page, 'Prezzo').fill('0,05');
  await press(button(page, 'Salva'));
  await expect(dialog(page)).toContainText('Il prezzo minimo è di 0,10 euro');
  await field(page, 'Prezzo').fill('12');
  for (const [fee, amount] of [
    ['Commissione logistica', '5,00 €'],
    ['Commissione marketing', '1,20 €'],
  ]) {
    await press(button(page, `Calcola: ${fee}`));
    await expect(dialog(page).getByText(amount)).toBeVisible();
  }
  // Makes the calculated marketing fee outdated. It was 1,20 € for a price of 12, a tenth. For
  // 12,35 a tenth is 1,235 €, which the request below must contain as 124 cents, although nobody
  // has pressed the button for the fee again.
  await field(page, 'Prezzo').fill('12,35');
  await expect(dialog(page).getByText('Il prezzo è cambiato.')).toBeVisible();

  // Going back to choose another product must not empty the fields that are already filled in.
  await press(button(page, 'Indietro'));
  await chooseProduct(page, 'Mele renetta');
  await press(button(page, 'Prossimo'));
  await expect(dialog(page)).toContainText('Mele renetta');
  await expect(field(page, 'Prezzo')).toHaveValue('12,35');
  await expect(field(page, 'Nome')).toHaveValue('Due vasetti');
  // The second click comes before the form has closed. It must not create a second item, which the
  // comparison with a list of exactly one request would reveal.
  await button(page, 'Salva').dblclick();
  await expect(dialog(page)).toHaveCount(0);

  const created = (await service.requests('store/product/type/simple')).map(({ body }) => body['product']);
  expect(created).toEqual([
    expect.objectContaining({
      title: { it: 'Due vasetti', en: 'Two jars' },
      group_id: 'NEW',
      group_name: 'Two jars',
      price: 12.35,
      marketing_fee: 124,
      logistics_fee: 500,
      weight: 1.5,
      dimension: { length: 40, width: 30, height: 20, package_weight: 2 },
    }),
  ]);
});

test('changes only the price on a phone, and keeps what a colleague has changed in the item meanwhile', async ({
  page,
  service,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  await createItem(anna, 'Cassetta mista');
  // Asks the service anew at each call, so the same function gives the item before and after the
  // changes.
  const items = async (): Promise<SimpleProduct[]> =>
    Object.values(await anna.ask('GET', 'context/9/simple-products'));
  const item = (await items()).find(({ text }) => text.it?.title === 'Cassetta mista')!;
  const { entity } = item;
  await page.setViewportSize({ width: 390, height: 844 });
  await enter(page, 'anna', 'legal/terms');
  // Takes effect at the next navigation, so the page opened by `goto` starts in English, and the
  // labels below are English too.
  await page.addInitScript(() => localStorage.setItem('LANG_CODE', 'en'));
  await page.goto(SHOP);
  const edit = page.getByRole('button', { name: /^edit: .*, Cassetta mista$/ });
  await expect(edit).toBeVisible();
  // A colleague changes the item meanwhile, including fields that this form doesn't show.
  const { text, general } = item;
  const price = { ...item.price, price: 13, price_list: 'winter' };
  const productFields = {
    title: { it: text.it!.title },
    description: {},
    ...general,
    dimension: general,
    price,
  };
  const { group_id, configurable_id } = entity;
  // Sends the whole product, so that only the quantity differs between the two calls: 7 before the
  // form opens, and 5 while it is open.
  const changeElsewhere = (total_qty: number) =>
    anna.ask('PUT', `store/product/type/simple/id/${entity.id}`, {
      product: { ...productFields, group_id, configurable_id, total_qty },
    });
  await changeElsewhere(7);

  // The form opens while the list still has the old price. Once the held answer arrives, the
  // untouched field must change to the colleague's 13.00.
  const lateNews = await hold(page, '**/context/9/simple-products');
  await edit.click();
  await expect(dialog(page)).toContainText('Cassetta mista');
  await expect(field(page, 'Price')).toBeFocused();
  await lateNews();
  await expect(field(page, 'Price')).toHaveValue('13.00');
  await expect(dialog(page).getByRole('spinbutton')).toHaveValue('7');
  // The form still shows 7 at this point. Saving must not send that back as a change: the item has
  // to end up with 5.
  await changeElsewhere(5);
  // Simulates the keyboard of a phone, which covers the lower part of the page.
  await page.evaluate(() => {
    // An own property hides the inherited `height` of the viewport, which can't be assigned. The
    // event then tells the page about it, as a real keyboard would.
    Object.defineProperty(visualViewport, 'height', { value: 450 });
    visualViewport!.dispatchEvent(new Event('resize'));
  });
  const endOfSave = () => button(page, 'Save').evaluate((save) => save.getBoundingClientRect().bottom);
  await expect.poll(endOfSave).toBeLessThan(450);
  // Typed without clearing the field, which holds 13.00. The price is 12.50 only if the typing
  // replaces that content.
  await page.keyboard.type('12,50');
  await button(page, 'Save').click();
  await expect(dialog(page)).toHaveCount(0);
  await expect(page.getByRole('row', { name: 'Cassetta mista' })).toContainText('€12.50');
  // The toast about this item disappears when the next form opens, which it would cover.
  await expect(page.getByText('Saved: Cassetta mista')).toBeVisible();
  await edit.click();
  await expect(field(page, 'Price')).toBeFocused();
  await expect(page.getByText('Saved: Cassetta mista')).toHaveCount(0);

  const changed = (await items()).find(({ entity: { id } }) => id === entity.id)!;
  expect(changed).toMatchObject({ entity, text, qty: { total_qty: 5 } });
  expect(changed.price).toEqual({ ...price, price: 12.5 });
  // The marketing fee depends on the price, so it is the one general field that may differ.
  expect(changed.general).toEqual({ ...general, marketing_fee: expect.any(Number) });
  const saved = (await service.requests(`store/product/type/simple/id/${entity.id}`)).at(-1)!;
  expect(saved.body['product']).not.toHaveProperty('group_name');
});

test("doesn't save an item without shipping rates, and retries what failed to load", async ({
  page,
  service,
}) => {
  await service.answer({ path: 'context/*/store', refuse: { error: 'Archivio chiuso' }, times: 1 });
  // By the second click on "Salva", both refusals are used up, and the item can be created.
  await service.answer({ path: 'cluster/4/logistics-fee', refuse: { error: 'Torna domani' }, times: 2 });
  await enter(page, 'anna', SHOP);
  await beginItem(page);
  await expect(dialog(page).getByRole('alert')).toHaveText('Archivio chiuso');
  await press(button(page, 'Riprova'));
  await chooseProduct(page, 'Caprino');
  await press(button(page, 'Prossimo'));
  await field(page, 'Nome').fill('Due pezzi');
  await fillIn(page);
  expect(await accessibilityErrors(page)).toEqual([]);
  await press(button(page, 'Salva'));
  await expect(dialog(page).getByText('mancano le tariffe di spedizione')).toContainText('Torna domani');
  // No item may be sent while the logistics fee is unknown, and the input has to survive the
  // failure.
  expect(await service.requests('store/product/type/simple')).toEqual([]);
  await expect(field(page, 'Nome')).toHaveValue('Due pezzi');
  await press(button(page, 'Salva'));
  await expect(dialog(page)).toHaveCount(0);
  expect(await service.requests('store/product/type/simple')).toHaveLength(1);
});

test('the form for a new item leads users without products to creating the first one', async ({ page }) => {
  await enter(page, 'anna', 'context/31/products/items');
  await expect(page.getByText('Crea il tuo primo articolo')).toBeVisible();
  await beginItem(page);
  await expect(dialog(page)).toContainText('Non ci sono ancora prodotti');
  await press(button(page, 'Crea Prodotto'));
  await expect(dialog(page)).toBeVisible();
  await expect(dialog(page)).not.toContainText('Non ci sono ancora prodotti');
});
