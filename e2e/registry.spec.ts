/*
 * Drives a registry through the browser, once as a list of people and once as a list of works of
 * art. Each test enters as a named user at a box's address, acts through the list and its dialog,
 * then checks the rows, the URL or the request sent. The small locators below find form fields and
 * the save button in the open dialog, while filters and search are found on the whole page. Canned
 * answers and route handlers are set up before the page is entered, because the first load already
 * uses them.
 */
import type { Page } from '@playwright/test';

import type { Employee, EmployeeSchemaView, NewEmployee } from '../src/contract/training';
import { test } from './callers';
import { dialog, enter, expect, press } from './fixtures';
import { row, rows } from './training';

/** Ids of the boxes "Corso antincendio" and "Vetrate". */
const [SCHOOL, WINDOWS] = [501, 2602];
/**
 * Gives a path without a query, so a caller can append one: box 501 with "?q=agazzi" becomes
 * "context/501/kmxdata?q=agazzi".
 */
const app = (box: number) => `context/${box}/kmxdata`;

/**
 * A string name matches any part of the label and ignores case, as Playwright does by default.
 */
const field = (page: Page, name: string | RegExp) => dialog(page).getByRole('textbox', { name });
/**
 * The exact match matters for short names: "Tipo" would otherwise match any combobox that has
 * those letters somewhere in its name.
 */
const filter = (page: Page, name: string) => page.getByRole('combobox', { name, exact: true });
/**
 * Resolves once the click is done, not when the change is stored. Callers therefore wait for the
 * dialog to disappear, or for the list to change, before they go on.
 */
const save = (page: Page, name = 'Salva') => dialog(page).getByRole('button', { name }).click();

/**
 * The pattern fits "Cerca un titolo" and other names with the same start, but not the "Cerca per"
 * filter, which is a combobox too. Filling the field also focuses it, so the Enter that follows
 * lands there and submits the search.
 */
async function search(page: Page, text: string): Promise<void> {
  await page.getByRole('combobox', { name: /^Cerca un/ }).fill(text);
  await page.keyboard.press('Enter');
}

// After the first button, the form is filled without naming any field, so the tab order itself is
// under test. The later steps reuse the person created here and depend on running in this order.
test('registers a person, changes their company and removes them, by keyboard', async ({ page }) => {
  await enter(page, 'anna', app(SCHOOL));
  await press(page.getByRole('button', { name: 'Nuovo allievo' }));
  await expect(field(page, /Cognome/)).toBeFocused();
  // Each text goes to whichever field has the focus, so the array must follow the tab order of the
  // form. The tax code is typed in lower case and the date with the day first; the list must later
  // show FRRZTI80A41A794X and 05 mar 2026.
  for (const text of ['Ferri', 'Zita', 'frrzti80a41a794x', 'Vivai Longhi', 'Serre', '5/3/2026']) {
    await page.keyboard.type(text);
    await page.keyboard.press('Tab');
  }
  // Chooses the consultant's contract only.
  await page.keyboard.press('Tab');
  await page.keyboard.press('Space');
  // Enter submits the form from inside it, without reaching for the save button.
  await page.keyboard.press('Enter');
  await expect(page.getByText('Scheda creata.')).toBeVisible();
  await expect(dialog(page)).toHaveCount(0);

  await search(page, 'zita');
  // An array with one pattern demands exactly one row, so this fails on a duplicate as well as on
  // a missing person.
  await expect(rows(page)).toHaveText([/Ferri.*Zita.*FRRZTI80A41A794X.*Vivai Longhi.*Serre.*05 mar 2026/]);
  // Filtering by employees must hide the new person and filtering by consultants must show them
  // again, which proves that only the one contract was stored.
  await filter(page, 'Contratto').selectOption('Dipendenti');
  await expect(rows(page)).toHaveCount(0);
  await filter(page, 'Contratto').selectOption('Consulenti');

  await press(rows(page).getByRole('button', { name: 'Ferri Zita' }));
  // The tax code can be entered for a new person but not changed afterwards.
  await expect(field(page, /Codice fiscale/)).toBeDisabled();
  await field(page, 'Azienda').fill('Molino Vecchio');
  await page.keyboard.press('Enter');
  await expect(page.getByText('Scheda aggiornata.')).toBeVisible();
  await expect(rows(page)).toContainText('Molino Vecchio');

  // Clicking plain text in the row opens the dialog too, not just the button with the person's
  // name.
  await rows(page).getByText('Molino Vecchio').click();
  // Removal is a change of state: with the switch off, the person leaves the current list but is
  // found again under "Rimossi", with the company entered before.
  await dialog(page).getByRole('switch', { name: 'ATTIVO' }).click();
  await save(page);
  await expect(rows(page)).toHaveCount(0);
  await filter(page, 'Contratto').selectOption('Tutti');
  await filter(page, 'Stato').selectOption('Rimossi');
  await expect(rows(page)).toContainText('Molino Vecchio');
});

test('works of art have their own fields, and can be searched by title or type', async ({ page }) => {
  await enter(page, 'anna', app(WINDOWS));
  await page.getByRole('button', { name: 'Nuova opera' }).click();
  await field(page, /Titolo/).fill('Rosone con le rondini');
  await save(page, 'Crea');
  // The dialog closes when the work has been created, so the search that follows can find it.
  await expect(dialog(page)).toHaveCount(0);
  await search(page, 'rondini');
  await rows(page).getByRole('button', { name: 'Rosone con le rondini' }).click();
  await field(page, /Titolo/).fill('Rosone con i rondoni');
  await save(page);
  await expect(dialog(page)).toHaveCount(0);
  await search(page, 'rondoni');
  await expect(rows(page)).toHaveCount(1);

  // This filter replaces the title search with a choice of type. The search field must be gone,
  // and the earlier search for "rondoni" must no longer limit the list, hence a full page of 20
  // rows instead of 1.
  await filter(page, 'Cerca per').selectOption('Tipo');
  await expect(filter(page, 'Stato')).toBeVisible();
  await expect(page.getByRole('combobox', { name: 'Cerca un titolo' })).toHaveCount(0);
  await expect(rows(page)).toHaveCount(20);
  await filter(page, 'Tipo').selectOption('In restauro');
  // The chosen type is kept in the URL as a number, which is what lets it survive the reload
  // below.
  await expect(page).toHaveURL(/role=\d+/);
  await expect(row(page, 'rondoni')).toHaveCount(0);
  // The text of the first row is remembered to show that the same filtered list comes back after
  // the reload. It is read as inner text, so the later comparison needs useInnerText; the default
  // compares text content, which can differ in line breaks and hidden text.
  const found = await rows(page).first().innerText();
  await page.reload();
  await expect(filter(page, 'Tipo').locator('option:checked')).toHaveText('In restauro');
  await expect(rows(page).first()).toHaveText(found, { useInnerText: true });
  await filter(page, 'Cerca per').selectOption('Titolo');
  // Going back to titles must also drop the type from the URL, or the list would remain filtered
  // by a choice that is no longer visible.
  await expect(page).not.toHaveURL(/role=/);
  await expect(rows(page)).toHaveCount(20);

  const text = page.getByRole('combobox', { name: 'Cerca un titolo' });
  const searchField = page.getByRole('search', { name: 'Cerca un titolo' });
  const clear = searchField.getByRole('button', { name: 'Svuota' });
  // One typed letter that hasn't been searched for must not bring up the clear button. After a
  // submitted search the button can be clicked, and it restores the full list.
  await text.fill('r');
  await expect(clear).toBeHidden();
  await text.fill('rondoni');
  await searchField.getByRole('button', { name: 'Cerca' }).click();
  await expect(rows(page)).toHaveCount(1);
  await clear.click();
  await expect(rows(page)).toHaveCount(20);

  // Changing the page size must not clear the text that is being typed.
  await text.fill('rondoni');
  await page.getByLabel('Elementi per pagina').selectOption('30');
  // The count also shows that the typed text wasn't submitted along the way: a search for
  // "rondoni" would leave 1 row, not 30.
  await expect(rows(page)).toHaveCount(30);
  await expect(text).toHaveValue('rondoni');
});

test('shows fields that only the service knows, and sends hidden ones back unchanged', async ({ page }) => {
  // The real answer is fetched and extended rather than invented, so the page gets a complete
  // schema plus one field that its own code can't know about.
  await page.route('**/kmxdata/schema/employee/list-view*', async (route) => {
    const response = await route.fetch();
    const schema: EmployeeSchemaView = await response.json();
    // Key and model differ on purpose. The rows carry the value as "licence", while the saved form
    // must send it back as "patente".
    const described = {
      key: 'patente',
      model: 'licence',
      placeholder: 'Patente',
      required: false,
      value: '',
    };
    // Inserts both columns at index 2 without deleting any, so they come right after surname and
    // name, as the header check below expects.
    schema.listCol.splice(2, 0, 'licence', 'mansione');
    schema.updateView.push({ model: 'licence', label: 'patente' }, { model: 'mansione', label: 'mansione' });
    schema.newEmployeeSchema.users.push({ ...described, type: 'text' });
    await route.fulfill({ response, json: schema });
  });
  await page.route('**/employees?*', async (route) => {
    const response = await route.fetch();
    const reply: { items: Employee[] } = await response.json();
    // Gives each person a recognisable value made from their id: id 7 becomes "C7".
    const items = reply.items.map((item) => ({ ...item, licence: `C${item.id}` }));
    await route.fulfill({ response, json: { ...reply, items } });
  });
  let sent: NewEmployee | undefined;
  // Keeps the body of the request and answers it here, so the edit never reaches the service and
  // the stored person stays as it was.
  await page.route('**/kmxdata/employee?*', (route) => {
    sent = route.request().postDataJSON();
    return route.fulfill({ json: { ok: true } });
  });

  await enter(page, 'anna', app(SCHOOL));
  // With an array, the headers must contain these texts in this order, but other columns may stand
  // between or after them.
  await expect(page.getByRole('columnheader')).toContainText([
    'Cognome',
    'Nome',
    'Patente',
    'Mansione/Gruppo',
  ]);
  await expect(rows(page).first()).toContainText(/C\d+/);
  await rows(page).first().getByRole('button').click();
  await expect(field(page, 'Patente')).toHaveValue(/C\d+/);
  await field(page, 'Patente').fill('D');
  await save(page);
  await expect(dialog(page)).toHaveCount(0);
  // The body can be read now because the dialog closed only after the handler had stored it.
  expect(sent).toMatchObject({ action: 'EDIT', app_uid: `app-22-${SCHOOL}`, context_id: SCHOOL });
  // The form is sent as a list of key and value pairs. Turning it into one object lets the check
  // ignore their order: a pair with key "patente" and value "D" becomes patente: 'D'.
  const texts = Object.fromEntries(sent!.new_user.map(({ key, value }) => [key, value]));
  // The test never touched the badge or the status, so their presence shows that fields outside
  // the visible form are sent along with the edited one.
  expect(texts).toMatchObject({ patente: 'D', badge: expect.stringMatching(/^\d+$/), status: 'ACTIVE' });
  // The list is reloaded after the change, so a request may still be running.
  await page.unrouteAll({ behavior: 'ignoreErrors' });
});

// The registry finds nobody by surname and name together.
for (const { what, name, text, surname } of [
  { what: 'surname', name: /Cognome/, text: 'Zambrotti', surname: 'Zambrotti' },
  { what: 'company', name: 'Azienda', text: 'Molino Vecchio', surname: 'Agazzi' },
]) {
  test(`keeps both changes when a colleague edits the ${what} of the same person`, async ({
    page,
    elsewhere,
  }) => {
    await enter(page, 'anna', `${app(SCHOOL)}?q=agazzi`);
    await enter(elsewhere, 'davide', `${app(SCHOOL)}?q=agazzi`);
    // Both dialogs are opened before either one is saved, so both forms start from the same state
    // of the person.
    for (const one of [page, elsewhere]) {
      await rows(one).getByRole('button', { name: 'Agazzi Alice' }).click();
    }
    await field(elsewhere, name).fill(text);
    await field(page, 'Reparto').fill('Mulini');
    // The colleague saves first. The second form still holds the old surname or company, and would
    // undo that change if its old values were stored along with the new department.
    for (const one of [elsewhere, page]) {
      await save(one);
      await expect(dialog(one)).toHaveCount(0);
    }
    await search(page, surname);
    await expect(row(page, 'Alice')).toHaveText(new RegExp(`${surname}.*Alice.*Mulini`));
    await expect(row(page, 'Alice')).toContainText(text);
  });
}

test('read-only users see the registry without edit buttons, and can retry a failure', async ({
  page,
  service,
}) => {
  // Only one request is refused, so the first load fails and the retry gets the real answer.
  await service.answer({ path: 'kmxdata/schema/employee/list-view', times: 1, refuse: { error: 'Chiuso' } });
  await enter(page, 'bruno', app(SCHOOL));
  await expect(page.getByRole('tabpanel')).toContainText('Chiuso');
  await page.getByRole('button', { name: 'Riprova' }).click();
  // Waiting for the rows comes first, because the checks for zero buttons would pass at once on a
  // list that is still empty.
  await expect(rows(page)).toHaveCount(20);
  await expect(page.getByRole('button', { name: 'Nuovo allievo' })).toHaveCount(0);
  await expect(rows(page).getByRole('button')).toHaveCount(0);

  await page.getByRole('tab', { name: 'Importa' }).click();
  await expect(page).toHaveURL(/kmxdata\/import/);
  // Going back in the history must return from the import tab to the loaded list.
  await page.goBack();
  await expect(rows(page)).toHaveCount(20);
});
