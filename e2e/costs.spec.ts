/*
 * Checks the table of costs in a box: loading, sorting, adding, editing and removing rows, and
 * what read-only users get. The tests work on the page and, through a signed-in session, directly
 * on the service, which lets them change a row behind the page's back and read what was really
 * saved. Some of them make the service refuse, delay or drop an answer. Such a rule must be set
 * before the step that triggers the request.
 */
import type { Page } from '@playwright/test';

import { accessibilityErrors } from './barriers';
import { test } from './callers';
import { addCost, changeCost, costsOf } from './deeds/costs';
import { chooseFromMenu, saveButton } from './deeds/steps';
import { dialog, enter, expect, follow, hold, press, reach } from './fixtures';
import { row, rows, save } from './training';

/** Id of the box "Produzione", which has four pages of costs. Bruno may only read them. */
const FACTORY = 102;
const COSTS = `context/${FACTORY}/report-costing`;
/** Id of the box "Prove di bottega", which has no costs at first. */
const WORKSHOP = 2702;
const LIST = 'morvik/list/cost-reporting';

const add = (page: Page) => page.getByRole('button', { name: 'Aggiungi una riga' });
const field = (page: Page, name: string) => dialog(page).getByRole('textbox', { name });

test('loads costs page by page, and sorting reloads the current page', async ({ page, service }) => {
  // Only one request is refused, so the retry below gets the real list.
  await service.answer({ path: LIST, times: 1, refuse: { error: 'Conti chiusi' } });
  await enter(page, 'anna', COSTS);
  await expect(page.getByRole('alert')).toContainText('Conti chiusi');
  await press(page.getByRole('button', { name: 'Riprova' }));
  await expect(rows(page)).toHaveCount(40);
  const [{ query }] = await service.requests(LIST);
  // Joining the entries also checks the order of the parameters, which comparing objects would
  // ignore. Each pair turns into "key,value", for example "context_id,102".
  expect(Object.entries(query).join(' ')).toBe(
    `context_id,${FACTORY} sort,id order,asc page,1 per_page,40 app_uid,app-26-${FACTORY}`,
  );

  await page.getByRole('button', { name: 'Pagina successiva' }).click();
  await expect(rows(page).first()).toContainText('2641');
  // The first press sorts upwards and the second one downwards, both from page 2.
  for (const direction of ['ascending', 'descending']) {
    await press(page.getByRole('button', { name: 'Indicatore' }), 'Shift+Tab');
    await expect(page.getByRole('columnheader', { name: 'Indicatore' })).toHaveAttribute(
      'aria-sort',
      direction,
    );
    // Wait until the rows have been reloaded. Otherwise the next press could come too early, and
    // the requests read below might be incomplete.
    await expect(page.getByRole('table')).toHaveAttribute('aria-busy', 'false');
  }
  // The requests before the last two come from opening the list and turning the page. In these
  // two, the page must still be 2 instead of falling back to 1.
  const asked = (await service.requests(LIST)).slice(-2).map(({ query }) => query);
  expect(asked.map(({ sort, order, page }) => [sort, order, page])).toEqual([
    ['marker', 'asc', '2'],
    ['marker', 'desc', '2'],
  ]);
  // Without "exact", any button with a 2 in its name would match.
  await expect(page.getByRole('button', { name: '2', exact: true })).toHaveAttribute('aria-current', 'page');
});

test('puts a new row first, and editing a row keeps what others have changed in it meanwhile', async ({
  page,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  await page.setViewportSize({ width: 390, height: 844 });
  await enter(page, 'anna', COSTS);
  await expect(rows(page)).toHaveCount(40);
  await press(add(page));
  await expect(field(page, "Nome dell'articolo")).toBeFocused();
  await page.keyboard.type('Gradino');
  await reach(field(page, 'Costo di produzione'));
  await page.keyboard.type('12.50');
  await save(page, 'Modifiche salvate');
  // The page held 40 rows, a full page. The new one is added on top of them and pushes none out,
  // hence 41.
  await expect(rows(page)).toHaveCount(41);
  await expect(rows(page).first()).toContainText('Gradino');
  await expect(rows(page).first()).toContainText('12.50');

  // The service lists the new row last.
  const before = (await costsOf(anna, FACTORY)).at(-1)!;
  // Sends the whole row as it was at first, apart from the given values. A call after the form has
  // been saved would therefore undo the new price.
  const change = (values: object) => changeCost(anna, FACTORY, { ...before, ...values });
  // The table was loaded before this change. The form can show the text only if it gets the row
  // anew when it opens.
  await change({ description: 'Prima versione' });
  await chooseFromMenu(page, 'tbody tr', before.article, 'Modifica');
  await expect(field(page, 'Descrizione')).toHaveValue('Prima versione');
  expect(await accessibilityErrors(page)).toEqual([]);
  // This second change comes while the form is open and still shows "Prima versione". Saving the
  // price must not write that old description back, so the row ends up with the price from the
  // form and the description from here.
  await change({ description: 'Seconda versione' });
  await field(page, 'Ultimo Prezzo').fill('99.00');
  await save(page, 'Modifiche salvate');
  const corrected = row(page, String(before.id));
  await expect(corrected).toContainText('99.00');
  await expect(corrected).toContainText('Seconda versione');
  expect((await costsOf(anna, FACTORY)).at(-1)).toMatchObject({
    last_price: '99.00',
    description: 'Seconda versione',
  });
});

test('adds the first row and removes the last one by keyboard', async ({ page }) => {
  await enter(page, 'anna', `context/${WORKSHOP}/report-costing`);
  await press(add(page));
  await expect(field(page, "Nome dell'articolo")).toBeFocused();
  await page.keyboard.type('Gradino');
  await save(page, 'Modifiche salvate');
  // The button that opened the form has disappeared with the empty list, so the table gets the focus.
  await expect(page.locator('vn-table')).toBeFocused();
  await press(page.getByRole('button', { name: 'Opzioni: Gradino' }));
  await expect(page.getByRole('menuitem', { name: 'Modifica' })).toBeFocused();
  // The focus starts on "Modifica", so one step down reaches the entry that removes the row.
  await page.keyboard.press('ArrowDown');
  await page.keyboard.press('Enter');
  await press(dialog(page).getByRole('button', { name: 'Rimuovi la riga' }));
  await expect(dialog(page).getByText('Riga rimossa')).toBeVisible();
  await press(dialog(page).getByRole('button', { name: 'Chiudi' }).last());
  await expect(page.getByRole('heading', { name: 'Non ci sono ancora costi' })).toBeVisible();
  await expect(page.locator('vn-table')).toBeFocused();
});

test("a row saved after switching to another box doesn't appear there", async ({ page, signedIn }) => {
  const anna = await signedIn('anna');
  // The browser may miss a request that follows at once.
  const answer = await hold(page, '**/morvik/cost-reporting?*', undefined, 'POST');
  // The answer is held from before the form opens, so the row is still being saved when the user
  // leaves the box.
  await enter(page, 'anna', COSTS);
  await add(page).click();
  await field(page, "Nome dell'articolo").fill('Gradino');
  await page.keyboard.press('Enter');
  await expect(dialog(page).getByRole('status')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(dialog(page)).toHaveCount(0);
  await follow(page, `context/${WORKSHOP}/report-costing`);
  const none = page.getByRole('heading', { name: 'Non ci sono ancora costi' });
  await expect(none).toBeVisible();
  await answer();
  // The page now shows another box and gives no sign that the row was saved, so ask the service
  // until it lists the row.
  await expect.poll(async () => (await costsOf(anna, FACTORY)).at(-1)?.article).toBe('Gradino');
  // Checked again because the row could slip into the wrong table only after its answer has
  // arrived.
  await expect(none).toBeVisible();
  expect(await costsOf(anna, WORKSHOP)).toEqual([]);
});

test('read-only users see no edit buttons, and each indicator names its colour', async ({ page }) => {
  await enter(page, 'bruno', COSTS);
  // The rows must be there before buttons are counted, as an empty table has no buttons for
  // anybody.
  await expect(rows(page)).toHaveCount(40);
  for (const marker of ['Verde', 'Giallo', 'Rosso', 'Errore']) {
    await expect(page.getByRole('cell', { name: marker, exact: true }).first()).toBeVisible();
  }
  await expect(add(page)).toHaveCount(0);
  await expect(page.getByRole('table').getByRole('button', { name: /^Opzioni/ })).toHaveCount(0);
});

test("a price that was saved without a response isn't taken for somebody else's in another form", async ({
  page,
  service,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  // Inside this test, "row" is the saved cost and hides the imported helper of that name.
  const row = await addCost(anna, WORKSHOP, { article: 'Anta', last_price: '12' });
  await enter(page, 'anna', `context/${WORKSHOP}/report-costing`);
  await chooseFromMenu(page, 'tbody tr', 'Anta', 'Modifica');
  const price = field(page, 'Ultimo Prezzo');
  await price.fill('13');
  // The service saves the price but its answer gets lost, so the page shows an error although 13
  // has been stored.
  await service.answer({ path: 'morvik/cost-reporting/*', method: 'PUT', drop: 'answer', times: 2 });
  await saveButton(page).click();
  await expect(dialog(page).getByRole('alert')).toBeVisible();
  await dialog(page).getByRole('button', { name: 'Indietro' }).click();
  // The same amount in another notation. The form last sent "13" and now meets "€ 13,00", which it
  // must take for its own price and not for a change by somebody else. Only then can 14 be saved.
  await changeCost(anna, WORKSHOP, { ...row, last_price: '€ 13,00' });
  await price.fill('14');
  await save(page, 'Modifiche salvate');
  expect(await costsOf(anna, WORKSHOP)).toMatchObject([{ last_price: '14' }]);

  await page.keyboard.press('Escape');
  // The same holds for removing: the page knows "14", the service has "€ 14,00", and the row must
  // still go without an objection.
  await changeCost(anna, WORKSHOP, { ...row, last_price: '€ 14,00' });
  await chooseFromMenu(page, 'tbody tr', 'Anta', 'Elimina');
  await dialog(page).getByRole('button', { name: 'Rimuovi la riga' }).click();
  await expect(rows(page)).toHaveCount(0);
});
