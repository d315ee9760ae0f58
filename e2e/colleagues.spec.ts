/*
 * Checks that what one user does in the page fits with what a colleague changes in the service at
 * the same time. In most tests the page first loads its data, then Bruno or Davide changes
 * something by direct requests, and then Anna goes on with the page, which has to pick up the
 * change without losing her input. The waits for visible content before a colleague acts are
 * therefore essential: without them the page might load the new data from the start and prove
 * nothing. One test only follows the chosen document category through links and Back.
 */
import type { Page } from '@playwright/test';

import type { ConfigurableProduct, SimpleProduct } from '../src/contract/store';
import type { Mansione } from '../src/contract/training';
import { test } from './callers';
import { Category } from './category';
import { createItem } from './deeds/items';
import { dialog, enter, expect, hold, press, showTab } from './fixtures';
import { add, pick, row, rows, save } from './training';

/**
 * Ids of the boxes "Orto Frandoli", where Bruno sells products too, and "Corso antincendio", where Davide keeps the
 * documents too.
 */
const [FARM, SCHOOL] = [9, 501];
/** Id of the box "Accademia del legno", where Bruno offers courses too. */
const ACADEMY = 27;
const DOCUMENTS = `context/${SCHOOL}/certificate-bi`;

const button = (page: Page, name: string) => dialog(page).getByRole('button', { name, exact: true });
const field = (page: Page, name: string) => dialog(page).getByRole('textbox', { name });
const category = (page: Page) => page.getByRole('combobox', { name: 'Categoria di documenti' });

/** Ids of two product categories. The marketing fee is 10 % of the price for fruit, and 12 % for preserves. */
const [FRUIT, PRESERVES] = [31, 32];
/**
 * Body for creating or replacing a product of the farm. The titles are given by language, as in `{
 * it: 'Nespole' }`.
 */
const product = (title: object, category_id: number) => ({
  product: { title, default_language: 'it', category_id, context_id: FARM, cluster: '4' },
  acceptedRule: 'no',
});

test('changing the price of an item keeps what a colleague has changed in the product meanwhile', async ({
  page,
  signedIn,
}) => {
  const bruno = await signedIn('bruno');
  const offer = (title: string): Promise<ConfigurableProduct> =>
    bruno.ask('POST', 'store/product/type/configurable', product({ it: title }, FRUIT));
  // Asks the service for the current state of an item by its Italian title, so each title may be
  // used only once in this box.
  const item = async (title: string): Promise<SimpleProduct> => {
    const items: SimpleProduct[] = Object.values(await bruno.ask('GET', `context/${FARM}/simple-products`));
    return items.find(({ text }) => text.it?.title === title)!;
  };
  const quinces = await offer('Cotogne selvatiche');
  await createItem(bruno, 'Cassa grande', quinces.id);
  await enter(page, 'anna', `context/${FARM}/products`);
  // Makes sure that the page has loaded the product before Bruno changes it, so that it starts
  // with outdated data.
  await expect(page.getByRole('button', { name: 'Cotogne selvatiche', exact: true })).toBeVisible();

  const address = `store/product/type/configurable/id/${quinces.id}`;
  const title = { it: 'Cotogne selvatiche', en: 'Quinces' };
  await bruno.ask('PUT', address, product(title, FRUIT));
  // Sends back everything read from the item and changes only the texts, so that the English title
  // is what differs for the page.
  const { entity, general, price, qty } = await item('Cassa grande');
  await bruno.ask('PUT', `store/product/type/simple/id/${entity.id}`, {
    product: {
      ...general,
      ...entity,
      ...qty,
      price,
      dimension: general,
      title: { it: 'Cassa grande', en: 'Large crate' },
      description: {},
    },
  });
  // This product and its item are new since the page was loaded, and are edited at the end of the
  // test.
  await createItem(bruno, 'Cestino', (await offer('Nespole')).id);

  await showTab(page, 'Articoli');
  await page.getByRole('button', { name: 'Modifica: Cotogne selvatiche, Cassa grande' }).click();
  await showTab(dialog(page), 'Inglese');
  await expect(field(page, 'Nome')).toHaveValue('Large crate');
  await field(page, 'Prezzo').fill('20');
  // Moves the product to another category while Anna's dialog is open, so that saving with the
  // category known to the dialog would give the wrong fee.
  await bruno.ask('PUT', address, product(title, PRESERVES));
  await press(button(page, 'Salva'));
  await expect(dialog(page)).toHaveCount(0);
  const saved = await item('Cassa grande');
  // The fee is in hundredths: 12 % of 20 is 2.40, thus 240. With the former category, fruit, it
  // would be 10 %, thus 200.
  expect(saved).toMatchObject({ price: { price: 20 }, general: { marketing_fee: 240 } });
  expect(saved.text.en).toEqual({ title: 'Large crate' });

  await page.getByRole('button', { name: 'Modifica: Nespole, Cestino' }).click();
  await field(page, 'Prezzo').fill('7');
  await press(button(page, 'Salva'));
  await expect(dialog(page)).toHaveCount(0);
  expect(await item('Cestino')).toMatchObject({ price: { price: 7 } });
});

test('offers a document type that a colleague has just created, and its counter opens the people who lack it', async ({
  page,
  signedIn,
}) => {
  const training = await Category.open('Formazione obbligatoria', await signedIn('davide'), SCHOOL);
  await enter(page, 'anna', DOCUMENTS);
  // The page has to be loaded before the new type exists, or finding the type in the form would
  // prove nothing.
  await expect(rows(page)).toHaveCount(20);
  await training.createType('Ponteggi');
  await add(page, 'Aggiungi Documento');
  await pick(page, 'Seleziona persone', 'Agazzi Alice');
  await pick(page, 'Scegli il tipo di documento', 'ponteggi');
  await dialog(page).getByRole('textbox', { name: 'Data di rilascio' }).fill('1/1');
  await save(page, 'Documento salvato.');

  await showTab(page, 'Mansioni/Gruppi');
  await expect(rows(page)).toHaveCount(60);
  await training.createType('Lavori in quota');
  await row(page, 'Capoturno').getByRole('button', { name: 'Modifica' }).click();
  await pick(page, 'Tipo di documento', 'lavori in quota');
  await save(page, 'Tipo di documento salvato.');

  await showTab(page, 'Tipi di documento');
  await page.getByRole('switch', { name: 'Mostra quanti documenti sono da fare' }).check();
  await expect(rows(page).getByRole('link').first()).toBeVisible();
  // The role "Capoturno" has 12 people, who all need the new document type.
  const role = await training.find<Required<Mansione>>('mansione', 'Capoturno');
  // The request sends the whole list of courses of the role, so the existing ones are included
  // along with the new type.
  const courses = [...role.courses, await training.createType('Accesso ai serbatoi')];
  await training.ask('PUT', `mansione/course/${role.id}`, { data: { ...role, courses } });
  await page.getByRole('button', { name: 'Titolo' }).click();
  // Holds the list of document types, to see what the page shows while it can't know the title of
  // the chosen one yet.
  const answer = await hold(page, '**/kmxdata/courses?*');
  await press(page.getByRole('link', { name: 'Da fare: 12, Accesso ai serbatoi' }));
  const docType = page.getByRole('combobox', { name: 'Seleziona primo doc. type' }).locator(':checked');
  // Until the list arrives, the choice shows a text with "#" instead of the title, and the page
  // must not claim that the type is missing from the category.
  await expect(docType).toContainText('#');
  await expect(page.getByText('non è in questa categoria')).toHaveCount(0);
  await answer();
  await expect(docType).toHaveText('Accesso ai serbatoi');
  await expect(rows(page)).toHaveCount(12);
});

test('finds people and roles that a colleague has just created, and keeps the search made so far', async ({
  page,
  signedIn,
}) => {
  const davide = await signedIn('davide');
  const training = await Category.open('Formazione obbligatoria', davide, SCHOOL);
  await enter(page, 'anna', DOCUMENTS);
  const openSearch = page.getByRole('button', { name: 'Cerca documenti' });
  await openSearch.click();
  await pick(page, 'Seleziona tipi di documento', 'preposto');
  // Waits until the dialog offers people, so that the page has loaded them before Zeno is created.
  await expect(dialog(page).getByRole('combobox', { name: 'Seleziona persone' })).toBeVisible();
  await page.keyboard.press('Escape');

  const person = { first_name: 'Zeno', last_name: 'Zucchelli', tax_code: 'ZCCZNE90A01A794X' };
  const created = await davide.ask('POST', 'kmxdata/employee?env=production', {
    new_user: Object.entries(person).map(([key, value]) => ({ key, value })),
    contract_type: [],
    app_uid: `app-22-${SCHOOL}`,
    context_id: SCHOOL,
    action: 'CREATE',
  });
  // A refused request can come back as a reply with an `error`, so a failure here has to be
  // checked for explicitly.
  expect(created).not.toHaveProperty('error');
  await training.ask('POST', 'mansione/course', { data: { title: 'Gruista' } });
  // Holds the request for the employees, so that the name is typed and confirmed before the new
  // person is known to the page.
  const answer = await hold(page, '**/employees?*');
  await openSearch.click();
  const people = dialog(page).getByRole('combobox', { name: 'Seleziona persone' });
  await people.fill('zucchelli');
  await people.press('Enter');
  await answer();
  // One button belongs to the document type "preposto" chosen before the dialog was closed, the
  // other to Zeno, who was picked once the answer came.
  await expect(dialog(page).getByRole('button', { name: /^Rimuovi/ })).toHaveCount(2);
  // Playwright waits for the option to exist, so this passes only if the new role is offered.
  await dialog(page).getByRole('combobox', { name: 'Seleziona mansione' }).selectOption('Gruista');
});

test('the link of the documents app opens the category chosen last, and Back returns to the previous one', async ({
  page,
}) => {
  await enter(page, 'anna', DOCUMENTS);
  const chosen = category(page).locator(':checked');
  await expect(chosen).toHaveText('Formazione obbligatoria');
  await category(page).selectOption('Antincendio ed emergenze');
  await page.getByRole('button', { name: 'Pagina successiva' }).click();
  await expect(page).toHaveURL(/page=2/);
  await page.getByRole('link', { name: 'Dirazure ZO' }).first().click();
  await expect(page).not.toHaveURL(/page=2/);
  await expect(chosen).toHaveText('Antincendio ed emergenze');
  // Goes back through the history in reverse: the second page, the first page of the category
  // chosen last, and finally the category that was open at the start.
  for (const step of ['page=2', 'category=2', 'category=1']) {
    await page.goBack();
    await expect(page).toHaveURL(new RegExp(step));
  }
  await expect(chosen).toHaveText('Formazione obbligatoria');
});

test("saves the title corrected while the course was being created, and keeps a colleague's description", async ({
  page,
  signedIn,
}) => {
  await enter(page, 'anna', `context/${ACADEMY}/courses`);
  await page.getByRole('main').getByRole('button', { name: 'Crea un Corso/Evento' }).click();
  await button(page, 'SALTA').click();
  await dialog(page).getByLabel('Seleziona la categoria').selectOption('Corso');
  // The typing error is intended. It is sent with the first save and corrected while that request
  // is held.
  await field(page, 'Titolo').fill('Sedie a mno');
  await dialog(page).getByRole('radio', { name: 'Inserisci il corso in questo contesto' }).check();
  const answer = await hold(page, '**/store/product/type/configurable');
  await button(page, 'Salva').click();
  await field(page, 'Titolo').fill('Sedie a mano');
  await answer();
  const bruno = await signedIn('bruno');
  const newest = async (): Promise<ConfigurableProduct> =>
    (await bruno.ask('GET', `context/${ACADEMY}/store`)).items[0];
  const { id, category_id } = await newest();
  // Bruno sends the title as it was first saved and adds a description. Anna's dialog now differs
  // from the service in the title, and the service from her dialog in the description.
  const texts = { title: { it: 'Sedie a mno' }, description: { it: 'Con legno di noce.' } };
  const course = { ...texts, default_language: 'it', category_id, context_id: ACADEMY };
  const address = `store/product/type/configurable/id/${id}`;
  await bruno.ask('PUT', address, { product: course, acceptedRule: 'no' });
  // The first save created the course and left the dialog open. This second one has to bring the
  // corrected title and the new description together.
  await button(page, 'Salva').click();
  await expect(dialog(page)).toHaveCount(0);
  await expect(page.locator('li.card').first()).toContainText('Sedie a mano');
  expect((await newest()).text.it).toEqual({ title: 'Sedie a mano', description: 'Con legno di noce.' });
});

test("editing a product of a lower context keeps a colleague's change, although only the open box lists it", async ({
  page,
  service,
  signedIn,
}) => {
  const bruno = await signedIn('bruno');
  const home = 901;
  // Replaces the farm as the product's context by the lower one, and keeps the other fields of
  // `product`.
  const inHome = (title: object) => ({ product: { ...product(title, FRUIT).product, context_id: home } });
  const { id } = await bruno.ask('POST', 'store/product/type/configurable', inHome({ it: 'Cachi' }));
  // Makes the list of the lower context come back empty, so that the page can't find the product
  // there.
  await service.answer({ path: `context/${home}/store`, status: 200, body: { items: [], total: 0 } });
  await enter(page, 'anna', `context/${FARM}/products`);
  await page.getByRole('button', { name: /^Modifica.*: Cachi$/ }).click();
  await button(page, 'SALTA').click();
  await dialog(page).getByLabel('Seleziona la categoria').selectOption(`${PRESERVES}`);
  const address = `store/product/type/configurable/id/${id}`;
  await bruno.ask('PUT', address, inHome({ it: 'Cachi', en: 'Persimmons' }));
  await button(page, 'Salva').click();
  await expect(dialog(page)).toHaveCount(0);
  // Anna's new category and Bruno's English title must both be there, so neither save has
  // overwritten the other.
  expect(await bruno.ask('GET', address)).toMatchObject({
    category_id: PRESERVES,
    text: { it: { title: 'Cachi' }, en: { title: 'Persimmons' } },
  });
});
