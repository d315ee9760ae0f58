/*
 * Tests the product form, which asks for a seller first and then for category, languages and
 * texts, up to the card in the shop's list. The page is used as a person would use it, while
 * signed-in callers send requests of their own to prepare products, to play a colleague editing
 * the same one, and to read what was stored. Some requests are refused, delayed or altered on
 * purpose, to see that the form keeps the input and the list shows only what belongs to the shop.
 */
import type { Locator, Page } from '@playwright/test';

import type { ConfigurableProduct } from '../src/contract/store';
import { accessibilityErrors } from './barriers';
import { becomeSeller } from './become-seller';
import { Caller, test } from './callers';
import { dialog, enter, expect, follow, hold, press, reach } from './fixtures';

const SHOP = 'context/9';
/**
 * This shop has no products at first, so the tests can count its cards.
 */
const NEW_SHOP = 'context/31';
const OFFERS = 'store/product/type/configurable';

const field = (page: Page, name: string) => dialog(page).getByRole('textbox', { name });
const button = (page: Page, name: string) => dialog(page).getByRole('button', { name, exact: true });
const cards = (page: Page) => page.locator('li.card');
const courier = (page: Page) => dialog(page).getByRole('checkbox', { name: /corriere$/ });

/**
 * Starts with category 32 and texts in two languages, so that a change to category 33 or the
 * removal of English can be recognized.
 */
const honey = {
  default_language: 'it',
  title: { it: 'Miele di tiglio', en: 'Lime honey' },
  description: { it: 'Chiaro e fresco', en: 'Light and fresh' },
  category_id: 32,
  context_id: 9,
  allow_any_caps: 1,
  cluster: '4',
};

/** Creates a product without a picture. New products come first in the list. */
async function offerHoney(anna: Caller): Promise<ConfigurableProduct> {
  // The shop's first seller offers the product, so the first radio button is the one checked on
  // editing. Fails if the shop has no seller.
  const [{ id: provider_id }] = await anna.ask('GET', `${SHOP}/service-providers`);
  const product = { ...honey, provider_id };
  return anna.ask('POST', OFFERS, { product, acceptedRule: 'no' });
}

const edit = (page: Page, title: string): Locator =>
  page.getByRole('button', { name: `Modifica prodotto: ${title}` });

test('creates the first product of a shop in two languages by keyboard, on a phone', async ({
  page,
  service,
}) => {
  // Each list is refused once, so "Riprova" succeeds: the sellers in the first step, the
  // categories in the second.
  await service.answer({ path: 'product/categories', refuse: { error: 'Archivio chiuso' }, times: 1 });
  await service.answer({ path: 'context/*/service-providers', refuse: { error: 'Torna domani' }, times: 1 });
  await page.setViewportSize({ width: 390, height: 844 });
  await enter(page, 'anna', `${NEW_SHOP}/products`);
  await press(page.getByRole('main').getByRole('button', { name: 'Crea Prodotto' }));
  await expect(dialog(page).getByRole('alert')).toHaveText('Torna domani');
  await press(button(page, 'Riprova'));
  await expect(dialog(page).getByRole('radio').first()).toBeVisible();
  await press(button(page, 'SALTA'));
  await expect(dialog(page).getByRole('alert')).toHaveText('Archivio chiuso');
  await press(button(page, 'Riprova'));

  const category = dialog(page).getByLabel('Seleziona la categoria');
  // Waits for the categories: as long as the list has a single entry, the typed name would select
  // nothing.
  await expect(category.getByRole('option')).not.toHaveCount(1);
  await reach(category, 'Shift+Tab');
  await page.keyboard.type('Formaggi');
  await reach(courier(page));
  await page.keyboard.press('Space');
  await reach(dialog(page).getByRole('checkbox', { name: 'Inglese' }));
  await page.keyboard.press('Space');
  await reach(dialog(page).getByRole('tab', { name: 'Italiano' }));
  // The arrow moves from the Italian tab to the English one, so the texts typed next are the
  // English ones.
  await page.keyboard.press('ArrowRight');
  await reach(field(page, 'Nome del prodotto'));
  await page.keyboard.type('Mountain cheese');
  const description = field(page, 'Descrizione');
  await reach(description);
  // The first text fits the initial height and must not change it, whereas a second line must make
  // the field grow.
  const { height } = (await description.boundingBox())!;
  await page.keyboard.type('Made in summer.');
  expect((await description.boundingBox())!.height).toBe(height);
  await page.keyboard.press('Enter');
  await page.keyboard.type('Aged for a year.');
  expect((await description.boundingBox())!.height).toBeGreaterThan(height);
  expect(await accessibilityErrors(page)).toEqual([]);
  // Saving opens the tab of the language whose name is missing.
  await press(button(page, 'Salva'));
  await expect(field(page, 'Nome del prodotto')).toHaveValue('');
  // Typed without reaching the field, so saving must also have put the focus there.
  await page.keyboard.type('Formaggella');
  await press(button(page, 'Salva'));

  await expect(dialog(page)).toHaveCount(0);
  await expect(cards(page)).toHaveCount(1);
  await expect(cards(page)).toContainText('Formaggella');
  const [{ body }] = (await service.requests(OFFERS)).filter(({ method }) => method === 'POST');
  // No seller was chosen, so the body must have no provider_id. Italian has only a name, hence no
  // "it" in the description, and untouched texts are sent as empty objects. allow_any_caps is 1
  // because the courier box was ticked.
  expect(body).toEqual({
    acceptedRule: 'no',
    product: {
      default_language: 'it',
      category_id: 33,
      title: { it: 'Formaggella', en: 'Mountain cheese' },
      description: { en: 'Made in summer.\nAged for a year.' },
      ...Object.fromEntries(
        [
          'summary',
          'variant',
          'ingredients',
          'allergens',
          'place_of_production',
          'ingredient_origin',
          'technical_features',
        ].map((name) => [name, {}]),
      ),
      allow_any_caps: 1,
      cluster: '4',
      context_id: 31,
    },
  });
});

test("the next product starts with the same seller, and a phone's keyboard covers no field", async ({
  page,
}) => {
  await page.setViewportSize({ width: 390, height: 844 });
  await enter(page, 'anna', `${NEW_SHOP}/products`);
  const create = page.getByRole('main').getByRole('button', { name: 'Crea Prodotto' });
  const category = dialog(page).getByLabel('Seleziona la categoria');
  await create.click();
  await expect(dialog(page).getByRole('radio').first()).toBeFocused();
  // The first seller has the focus anyway, so only a different one shows that the choice is
  // remembered.
  await dialog(page).getByRole('radio').last().check();
  await page.keyboard.press('Enter');
  await category.selectOption('Formaggi');
  await field(page, 'Nome del prodotto').fill('Formaggella');
  await page.keyboard.press('Enter');
  await expect(dialog(page)).toHaveCount(0);
  await create.click();
  await expect(dialog(page).getByRole('radio').last()).toBeChecked();
  await expect(dialog(page).getByRole('radio').last()).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(category).toBeFocused();

  const last = field(page, 'Caratteristiche tecniche');
  await last.click();
  // Stands for the on-screen keyboard, which doesn't appear in the test: of 844 pixels, only the
  // upper 450 count as visible. The resize event tells the form about it.
  await page.evaluate(() => {
    Object.defineProperty(visualViewport, 'height', { value: 450 });
    visualViewport!.dispatchEvent(new Event('resize'));
  });
  // Measured anew on each call, since the button moves.
  const topOfSave = async () => (await button(page, 'Salva').boundingBox())!.y;
  await expect.poll(topOfSave).toBeLessThan(450);
  // The field must lie wholly between the top of the screen and the button.
  const { y, height } = (await last.boundingBox())!;
  expect(y).toBeGreaterThan(0);
  expect(y + height).toBeLessThan(await topOfSave());
});

test('editing a product keeps what a colleague has changed meanwhile, and the next edit shows it', async ({
  page,
  service,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  const { id, provider_id } = await offerHoney(anna);
  const path = `${OFFERS}/id/${id}`;
  const list = `**/${SHOP}/store`;
  await page.route(list, async (route) => {
    const response = await route.fetch();
    const { items }: { items: ConfigurableProduct[] } = await response.json();
    // The list gives the flag as text here, "1" instead of 1. The courier box must be ticked all
    // the same, and the stored value stay a number.
    const changed = items.map((item) => ({ ...item, allow_any_caps: String(item.allow_any_caps) }));
    await route.fulfill({ response, json: { items: changed, total: changed.length } });
  });
  await enter(page, 'anna', `${SHOP}/products`);
  await expect(edit(page, 'Miele di tiglio')).toBeVisible();
  const product = { ...honey, category_id: 33 };
  // Changes the category from 32 to 33 after the list was loaded, so the form can show 33 only if
  // it asks the service again on opening.
  await anna.ask('PUT', path, { product, acceptedRule: 'no' });
  await edit(page, 'Miele di tiglio').click();
  await expect(dialog(page).getByRole('radio').first()).toBeChecked();
  await expect(dialog(page).getByLabel('Seleziona la categoria')).toHaveValue('33');
  // "SALTA" discards this choice, so the product must be saved with the seller it had.
  await dialog(page).getByRole('radio').last().check();
  await button(page, 'SALTA').click();
  await expect(courier(page)).toBeChecked();
  await expect(dialog(page)).toContainText('corriere Sì');
  await field(page, 'Allergeni').fill('Nessuno');
  await dialog(page).getByRole('checkbox', { name: 'Inglese' }).uncheck();

  // A second change, made while the form is open. Saving must combine both sides: the colleague's
  // Italian description, the user's allergens, and the removal of English, which also drops the
  // colleague's English text.
  const others = { ...product, description: { it: 'Di qualcun altro', en: 'By somebody else' } };
  await anna.ask('PUT', path, { product: others, acceptedRule: 'no' });
  await button(page, 'Salva').click();
  await expect(dialog(page)).toHaveCount(0);
  // The colleague's requests go to the same path, so the last one is taken, which comes from the
  // form.
  const saved = (await service.requests(path)).filter(({ method }) => method === 'PUT').at(-1)!;
  expect(saved.body['product']).toMatchObject({ provider_id });
  const it = { title: 'Miele di tiglio', description: 'Di qualcun altro', allergens: 'Nessuno' };
  expect(await anna.ask('GET', path)).toMatchObject({
    provider_id,
    category_id: 33,
    allow_any_caps: 1,
    text: { languages: ['it'], it },
  });

  // The saved texts are shown again even if the list can't be reloaded.
  await page.unroute(list);
  await page.route(list, (route) => route.abort());
  // A product without a picture must not lead to an image address with "undefined" in it.
  await expect(cards(page).first().locator('img[src*=undefined]')).toHaveCount(0);
  await edit(page, 'Miele di tiglio').click();
  await button(page, 'Procedi').click();
  await expect(dialog(page).getByLabel('Seleziona la categoria')).toHaveValue('33');
  await expect(field(page, 'Descrizione')).toHaveValue('Di qualcun altro');
  await expect(dialog(page).getByRole('checkbox', { name: 'Inglese' })).not.toBeChecked();
});

test('returns to the product with all input after the user has registered a new seller', async ({
  page,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  const { id } = await offerHoney(anna);
  await enter(page, 'irene', `${SHOP}/products`);
  await edit(page, 'Miele di tiglio').click();
  await button(page, 'Procedi').click();
  await field(page, 'Variante').fill('Cremoso');
  // Goes back to the choice of seller with an unsaved text, which must survive the registration.
  await button(page, 'Indietro').click();
  await dialog(page).getByRole('link', { name: 'Crea un Service Provider' }).click();
  await becomeSeller(page);
  await expect(dialog(page).getByRole('heading', { name: 'Modifica prodotto' })).toBeVisible();
  await expect(dialog(page).getByRole('radio', { name: 'Holz & Söhne' })).toBeChecked();
  await button(page, 'Procedi').click();
  await expect(field(page, 'Variante')).toHaveValue('Cremoso');
  await button(page, 'Salva').click();
  await expect(dialog(page)).toHaveCount(0);
  const sellers = await anna.ask('GET', `${SHOP}/service-providers`);
  const saved: ConfigurableProduct = await anna.ask('GET', `${OFFERS}/id/${id}`);
  // The stored product has only the seller's id, so the name is looked up in the shop's list.
  expect(sellers.find((seller: { id: number }) => seller.id === saved.provider_id).title).toBe(
    'Holz & Söhne',
  );
  expect(saved.text.it).toMatchObject({ title: 'Miele di tiglio', variant: 'Cremoso' });
});

test("a product saved after switching shops doesn't appear there, and a refused one stays in the form", async ({
  page,
  elsewhere,
}) => {
  const offer = async (title: string) => {
    await dialog(page).getByLabel('Seleziona la categoria').selectOption('Formaggi');
    await field(page, 'Nome del prodotto').fill(title);
    await button(page, 'Salva').click();
  };
  await enter(page, 'anna', `${SHOP}/products/new`);
  // Keeps the first product waiting until the other shop is open, so it has to be set up before
  // saving.
  const answer = await hold(page, `**/${OFFERS}`);
  await offer('In ritardo');
  await expect(dialog(page).getByRole('status')).toBeVisible();
  await follow(page, `${NEW_SHOP}/products`);
  await expect(page.getByText('Non ci sono ancora prodotti in questo contesto.')).toBeVisible();
  await answer();
  await page.getByRole('main').getByRole('button', { name: 'Crea Prodotto' }).click();
  await button(page, 'SALTA').click();
  await offer('Puntuale');
  await expect(cards(page).filter({ hasText: 'Puntuale' })).toBeVisible();
  // Checked after "Puntuale" has appeared, when the delayed product has already been released and
  // would count as a second card.
  await expect(cards(page)).toHaveCount(1);

  await enter(elsewhere, 'carla', `${SHOP}/products`);
  await elsewhere.getByRole('main').getByRole('button', { name: 'Create Product' }).click();
  await button(elsewhere, 'SKIP').click();
  // Chosen by position, as this user sees the form in English.
  await dialog(elsewhere).getByLabel('Select Category').selectOption({ index: 1 });
  await field(elsewhere, 'Product Name').fill('Jam');
  await button(elsewhere, 'Save').click();
  await expect(dialog(elsewhere).getByRole('alert')).toContainText("You can't create or edit");
  await expect(field(elsewhere, 'Product Name')).toHaveValue('Jam');
});
