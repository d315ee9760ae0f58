/*
 * Follows the form that creates a course, from choosing a seller through the texts to saving.
 * Several tests leave the form halfway to register a seller and return, so the unsaved course has
 * to outlive a change of page, and in one case a reload. Others hold the request that creates the
 * course and edit the form meanwhile, then compare the next request with what was typed. What was
 * really saved is read from the requests that the service has received.
 */
import type { Page } from '@playwright/test';

import { accessibilityErrors } from './barriers';
import { becomeSeller } from './become-seller';
import { dialog, enter, expect, hold, press, showTab, test } from './fixtures';

const SCHOOL = 'context/27';

const field = (page: Page, name: string) => dialog(page).getByRole('textbox', { name });
/**
 * The exact name keeps a short label such as "Salva" from matching longer ones that contain it.
 */
const button = (page: Page, name: string) => dialog(page).getByRole('button', { name, exact: true });
/** A box in the list of the explorer. */
const place = (page: Page, name: string) =>
  dialog(page).getByRole('region').getByRole('listitem').getByRole('button', { name });

test("a new seller creates a course with its own context, and texts of an unticked language aren't saved", async ({
  page,
  service,
}) => {
  // Anna starts without a seller of her own. Only GET is refused, so the POST that registers one
  // still gets through.
  await service.answer({ method: 'GET', path: 'service-provider', refuse: { error: 'Non ne hai' } });
  await enter(page, 'anna', `${SCHOOL}/courses`);
  await page.getByRole('button', { name: 'Navigazione' }).click();
  await place(page, 'Accademia del legno').click();
  await expect(place(page, 'Dispense')).toBeVisible();
  await page.keyboard.press('Escape');

  await page.getByRole('main').getByRole('button', { name: 'Crea un Corso/Evento' }).click();
  // Going on without a seller is an error; leaving the choice open takes the separate button
  // "SALTA".
  await press(button(page, 'Procedi'));
  await expect(dialog(page).getByRole('alert')).toHaveText(
    'Seleziona un Service Provider oppure salta questo passaggio.',
  );
  await button(page, 'SALTA').click();
  // The text is 50 characters too long. The form keeps the first 200, so the counter shows 0 left
  // and the field still has 200 after the detour below.
  await field(page, 'Sintesi').fill('x'.repeat(250));
  await expect(dialog(page).getByRole('status')).toHaveText(/^0 su 200 caratteri/);
  await press(button(page, 'Indietro'));
  await expect(dialog(page).getByRole('radio').first()).toBeFocused();
  await dialog(page).getByRole('link', { name: 'Crea un Service Provider' }).click();
  await expect(page.getByRole('radio', { name: 'Organizzazione' })).toBeVisible();
  // The reload clears everything held in the memory of the page, so the course must have been
  // stored in the browser or at the service.
  await page.reload();
  await becomeSeller(page);
  // The course was kept while the user registered as a seller.
  const seller = dialog(page).getByRole('radio', { name: 'Holz & Söhne (In attesa di approvazione)' });
  // The new seller is chosen already, even though it still awaits approval.
  await expect(seller).toBeChecked();
  await press(button(page, 'Procedi'));
  await expect(field(page, 'Sintesi')).toHaveValue('x'.repeat(200));

  await dialog(page).getByLabel('Seleziona la categoria').selectOption('Corso');
  const english = dialog(page).getByRole('checkbox', { name: 'Inglese' });
  await english.check();
  // Ticking another language doesn't switch tabs while the current tab lacks its title.
  await expect(dialog(page).getByRole('tab', { name: 'Italiano', selected: true })).toBeVisible();
  await showTab(dialog(page), 'Inglese');
  await field(page, 'Titolo').fill('Chairs by hand');
  await press(button(page, 'Salva'));
  // Saving has opened the tab of the language whose title is missing.
  await expect(field(page, 'Titolo')).toBeFocused();
  // Both languages label this field "Titolo". Being empty proves that it is the Italian one, as
  // the English one holds "Chairs by hand".
  await expect(field(page, 'Titolo')).toHaveValue('');
  await page.keyboard.type('Sedie a mano');
  // Unticking a language hides its texts but doesn't discard them: ticking it again brings the
  // title back. It is unticked once more before saving, so that the request can be checked for
  // leftovers.
  await english.uncheck();
  await english.check();
  await expect(field(page, 'Titolo')).toHaveValue('Chairs by hand');
  await english.uncheck();
  await press(button(page, 'Salva'));

  await expect(page.getByRole('heading', { name: 'Sedie a mano', level: 1 })).toBeVisible();
  await expect(page).toHaveURL(/\/context\/\d+\/courses$/);
  await expect(page.locator('li.card')).toContainText('Sedie a mano');
  const sellers = await service.requests('service-provider');
  // Requests that read the seller use the same path, so pick the one that created it.
  const creation = sellers.find(({ method }) => method === 'POST')!;
  expect(creation.body['provider_data']).toMatchObject({ org_vat: 'DE123456789' });
  const [{ body }] = await service.requests('store/product/type/configurable');
  // The course is created from box 27, and the request names that box as its context.
  expect(body).toMatchObject({ acceptedRule: 'yes', product: { context_id: 27, category_id: 1 } });
  expect(body['product']).toMatchObject({ title: { it: 'Sedie a mano' }, provider_id: expect.any(Number) });
  // Searches the whole request, so an English summary or description would be found as well as a
  // title. The quotes limit the match to the key itself.
  expect(JSON.stringify(body)).not.toContain('"en"');

  await page.getByRole('button', { name: 'Navigazione' }).click();
  // The first step up lists the new course, the second one the boxes beside "Corsi". "Dispense"
  // was seen there before the course existed.
  await button(page, 'Go UP').click();
  await expect(place(page, 'Sedie a mano')).toBeVisible();
  await button(page, 'Go UP').click();
  await expect(place(page, 'Dispense')).toBeVisible();
  await expect(place(page, 'Corsi')).toBeVisible();
});

test('restores a course if the user returns without creating a seller, but not if it was discarded', async ({
  page,
}) => {
  await enter(page, 'anna', `${SCHOOL}/courses`);
  const create = page.getByRole('main').getByRole('button', { name: 'Crea un Corso/Evento' });
  await create.click();
  await dialog(page).getByRole('radio', { name: 'Accademia del legno' }).check();
  await press(button(page, 'Chiudi'));
  // Closing needs no confirmation if only a seller was chosen.
  await expect(dialog(page)).toHaveCount(0);
  await create.click();
  await button(page, 'SALTA').click();
  await field(page, 'Titolo').fill('Sgabelli');
  // The link for registering a seller is in the first step, so go back there with the title
  // already typed.
  await press(button(page, 'Indietro'));
  await dialog(page).getByRole('link', { name: 'Crea un Service Provider' }).click();
  await expect(page.getByRole('radio', { name: 'Organizzazione' })).toBeVisible();
  // Returning without a seller must not lose the course: the form opened next still has its title.
  await page.goBack();
  await create.click();
  await button(page, 'SALTA').click();
  await expect(field(page, 'Titolo')).toHaveValue('Sgabelli');
  // With the title filled in, the category is the only thing to complain about, so it gets the
  // focus.
  await press(button(page, 'Salva'));
  await expect(dialog(page).getByLabel('Seleziona la categoria')).toBeFocused();
  await press(button(page, 'Chiudi'));
  // This time closing asks for confirmation, because a title has been entered.
  await press(page.getByRole('button', { name: 'Scarta le modifiche' }));

  // After discarding, registering a seller must end at the seller's profile. If the course were
  // still stored, its form would open again instead.
  await page.goto('service-provider/new');
  await becomeSeller(page);
  await expect(page.getByRole('button', { name: 'Vedi profilo' })).toBeVisible();
});

test('a course edited while being created is updated, not created again, after registering a seller', async ({
  page,
  service,
}) => {
  await enter(page, 'anna', `${SCHOOL}/courses`);
  await page.getByRole('main').getByRole('button', { name: 'Crea un Corso/Evento' }).click();
  await button(page, 'SALTA').click();
  await dialog(page).getByLabel('Seleziona la categoria').selectOption('Corso');
  await field(page, 'Titolo').fill('Sedie a mano');
  await field(page, 'Sintesi').fill('In un giorno');
  // Holding the answer leaves time to edit the title after the first version has been sent.
  const answer = await hold(page, '**/store/product/type/configurable');
  await button(page, 'Salva').click();
  await field(page, 'Titolo').fill('Sedie e sgabelli a mano');
  await answer();
  // The course exists by now, but the form is still open because its title has changed since.
  // Leaving it here tests whether the stored course remembers that it was already created.
  await press(button(page, 'Indietro'));
  await dialog(page).getByRole('link', { name: 'Crea un Service Provider' }).click();
  await becomeSeller(page);
  await button(page, 'Procedi').click();
  await expect(field(page, 'Sintesi')).toHaveValue('In un giorno');
  await press(button(page, 'Salva'));
  // The heading keeps the title with which the course was created, although the update below
  // carries the new one.
  await expect(page.getByRole('heading', { name: 'Sedie a mano', level: 1 })).toBeVisible();
  // The pattern has no end, so it also matches the longer path of an update.
  const sent = await service.requests(/^store\/product\/type\/configurable/);
  // A second POST would mean that the course had been created twice.
  expect(sent.map(({ method }) => method)).toEqual(['POST', 'PUT']);
  expect(sent[1].body['product']).toMatchObject({
    title: { it: 'Sedie e sgabelli a mano' },
    summary: { it: 'In un giorno' },
  });
});

test('a summary that is cleared while the course is being created is cleared in the store, too', async ({
  page,
  service,
}) => {
  await enter(page, 'anna', `${SCHOOL}/courses`);
  await page.getByRole('main').getByRole('button', { name: 'Crea un Corso/Evento' }).click();
  await button(page, 'SALTA').click();
  await dialog(page).getByLabel('Seleziona la categoria').selectOption('Corso');
  await field(page, 'Titolo').fill('Sedie a mano');
  await field(page, 'Sintesi').fill('In un giorno');
  const answer = await hold(page, '**/store/product/type/configurable');
  await button(page, 'Salva').click();
  // The request under way still contains "In un giorno", so only a second one can remove it.
  await field(page, 'Sintesi').fill('');
  await answer();
  await press(button(page, 'Salva'));
  await expect(page.getByRole('heading', { name: 'Sedie a mano', level: 1 })).toBeVisible();
  const [change] = await service.requests(/configurable\/id/);
  // The cleared summary must be sent as an empty string, since leaving it out wouldn't tell the
  // store to delete it. The description was never filled in and stays an empty object.
  expect(change.body['product']).toMatchObject({ summary: { it: '' }, description: {} });
});

test('retries failed lists of sellers and categories, and opens the form from its URL', async ({
  page,
  service,
}) => {
  await page.setViewportSize({ width: 390, height: 844 });
  // Each list fails just once, so a single retry is enough. The sellers are needed in the first
  // step, the categories in the second, and each error appears in its own step.
  await service.answer({ path: 'context/*/service-providers', refuse: { error: 'Torna domani' }, times: 1 });
  await service.answer({ path: 'store/categories', refuse: { error: 'Archivio chiuso' }, times: 1 });
  await enter(page, 'anna', `${SCHOOL}/courses`);
  await page.getByRole('main').getByRole('button', { name: 'Crea un Corso/Evento' }).click();
  await expect(dialog(page).getByRole('alert')).toHaveText('Torna domani');
  // A seller can be registered even while the list of sellers is unavailable.
  await expect(dialog(page).getByRole('link', { name: 'Crea un Service Provider' })).toBeVisible();
  await press(button(page, 'Riprova'));
  await expect(dialog(page).getByRole('radio', { name: 'Accademia del legno' })).toBeVisible();
  expect(await accessibilityErrors(page)).toEqual([]);
  await press(button(page, 'SALTA'));
  await expect(dialog(page).getByRole('alert')).toHaveText('Archivio chiuso');
  await press(button(page, 'Riprova'));
  await dialog(page).getByLabel('Seleziona la categoria').selectOption('Esame');
  await dialog(page).getByRole('checkbox', { name: 'Inglese' }).check();
  expect(await accessibilityErrors(page)).toEqual([]);

  await page.goto(`${SCHOOL}/courses/new`);
  // The URL leads straight to the second step. No seller step comes before it, so there is no
  // button to go back, and "Annulla" closes the form.
  await expect(dialog(page).getByLabel('Seleziona la categoria')).toBeFocused();
  await expect(button(page, 'Indietro')).toHaveCount(0);
  await press(button(page, 'Annulla'));
  await expect(dialog(page)).toHaveCount(0);
});
