/*
 * Tests the import of a spreadsheet into a registry of people, and the choice of the groups that
 * belong to the registry. An import takes two steps: confirming uploads the file and has it read
 * into a summary, and saving applies that summary. The tests script refusals, lost requests and
 * delays in the service right before the action they should hit. What was really saved is checked
 * through a separate caller or after a reload, not just by what the page says.
 */
import { Page } from '@playwright/test';

import type { Employee, EmployeeSchemaView, ItemsExtract } from '../src/contract/training';
import { Caller, test } from './callers';
import { Service, enter, expect, press, reach } from './fixtures';

/** Id of the box "Corso antincendio". Anna may edit the registry, Bruno only read it. */
const SCHOOL = 501;
const IMPORT = `context/${SCHOOL}/kmxdata/import`;

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const confirm = (page: Page) => button(page, 'Conferma il caricamento');
const save = (page: Page) => button(page, 'Salva i dati letti');
const review = (page: Page) => page.getByRole('region', { name: 'Riepilogo' });
const tab = (page: Page, name: string) => page.getByRole('tab', { name });

async function pick(page: Page, service: Service, name: string): Promise<void> {
  // The test itself fetches the sheet from the service and hands its bytes to the file input, so
  // no file on disk is needed.
  const reply = await fetch(`${service.address}/local/sheets/${name}`);
  const buffer = Buffer.from(await reply.arrayBuffer());
  await page.locator('input[type=file]').setInputFiles({ name, mimeType: '', buffer });
}

/** All active people of the registry, by tax code. */
async function activePeople(caller: Caller): Promise<Map<string, Employee>> {
  const reply = await caller.askTraining(SCHOOL, '22', 'employees?env=production&status=ACTIVE');
  // A tax code that occurred twice would leave only its last person here, so sizes count distinct
  // codes.
  return new Map(reply.items.map((item: Employee) => [item.tax_code, item]));
}

test('an import changes exactly what its summary has announced, and only once', async ({
  page,
  service,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  await enter(page, 'anna', IMPORT);
  await expect(page.getByText('Allievi.xlsx')).toBeVisible();
  await pick(page, service, 'corso-antincendio.xlsx');
  // Confirming without a contract must not read the sheet yet, but move the focus to the missing
  // field.
  await confirm(page).click();
  await expect(page.getByLabel('Contratto delle nuove persone *')).toBeFocused();
  await page.getByLabel('Contratto delle nuove persone *').selectOption('Dipendente');
  const answer = page.waitForResponse(/extract\/xls/);
  await confirm(page).click();
  // The service's raw summary is kept, because the registry is compared with it item by item after
  // saving.
  const summary: ItemsExtract = await (await answer).json();
  await expect(review(page)).toContainText('6 nuovi elementi');
  await expect(review(page)).toContainText('4 elementi rimossi');
  // Taken after the sheet was read and before anything is saved, so the differences found later
  // come from saving.
  const before = await activePeople(anna);

  // The summary is kept while the user opens another tab of the registry.
  await tab(page, 'Gruppi').click();
  await expect(page.getByRole('checkbox', { name: 'Docenti', exact: true })).toBeVisible();
  await page.goBack();
  await expect(review(page)).toContainText('6 nuovi elementi');
  await expect(button(page, 'corso-antincendio.xlsx')).toBeAttached();

  // Leaving the registry would discard the summary, so the page asks first.
  await page.getByRole('link', { name: 'Dashboard' }).first().click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Resta qui' }).click();

  // Refuses the first attempt to save. The page has to show the reason, and the registry must stay
  // as it was.
  await service.answer({ base: 'training', path: 'confirm/xls', refuse: { error: 'Non ora' }, times: 1 });
  await save(page).click();
  await expect(review(page).getByRole('alert')).toHaveText('Non ora');
  expect(await activePeople(anna)).toEqual(before);
  // The sheet can be read again, to compare it with the current registry.
  await button(page, 'Leggi di nuovo il foglio').click();
  await expect(review(page)).toBeFocused();
  // This time the answer to saving gets lost. The page must still report the result, and the
  // comparisons below would reveal an import that was applied twice or not at all.
  await service.answer({ base: 'training', path: 'confirm/xls', drop: 'answer', times: 1 });
  await save(page).click();
  await expect(review(page).getByRole('status')).toHaveText('Fatto. 6 nuovi, 8 aggiornati, 4 rimossi');
  await expect(page.getByText("L'ultimo file importato")).toContainText('corso-antincendio.xlsx');

  const after = await activePeople(anna);
  const codes = (items: readonly Record<string, string>[]) => items.map((item) => item['tax_code']);
  expect(codes(summary.removed_items).filter((code) => after.has(code))).toEqual([]);
  for (const item of [...summary.items, ...summary.updated_items]) {
    // Compares only the fields that the summary lists; the person may have more. A missing person
    // is undefined and fails as well.
    expect(after.get(item['tax_code'])).toMatchObject(item);
  }
  const touched = [summary.items, summary.updated_items, summary.removed_items].flatMap(codes);
  // People whom the summary doesn't mention must be the same before and after, in all fields and
  // in the same order.
  const others = (items: Map<string, Employee>) =>
    [...items].filter(([code]) => !touched.includes(code)).map(([, item]) => item);
  expect(others(after)).toEqual(others(before));
  // Six new and four removed people make the registry grow by exactly 2. Updated ones don't change
  // its size.
  expect(after.size).toBe(before.size + 6 - 4);
});

test('an import shows errors, keeps file and settings, and can be repeated', async ({ page, service }) => {
  await service.answer({ path: 'kmxdata/schema/employee', refuse: { error: 'Archivio chiuso' }, times: 1 });
  await enter(page, 'anna', IMPORT);
  await pick(page, service, 'campo-vuoto.xlsx');
  await expect(page.getByRole('alert')).toHaveText('Archivio chiuso');
  // Without the schema there is nothing to confirm; the button comes only after a successful
  // retry.
  await expect(confirm(page)).toHaveCount(0);
  await button(page, 'Riprova').click();

  const sheet = page.getByLabel('Foglio di lavoro');
  // From here on, every confirmation in this test first opens a notice, which has to be accepted
  // before the sheet is read.
  await sheet.fill('');
  await page.getByLabel('Contratto delle nuove persone *').selectOption('Consulente');
  await confirm(page).click();
  const notice = page.getByRole('alertdialog', { name: 'Avviso' });
  await notice.getByRole('button', { name: 'Annulla' }).click();
  // Cancelling the notice must not send anything to be read.
  expect(await service.requests(/extract/)).toEqual([]);

  // The client repeats failed uploads by itself.
  await service.answer({
    base: 'storage',
    method: 'PUT',
    path: 'vontrel-temp/*/*/*/*/*',
    drop: true,
    times: 1,
  });
  // One confirmation is enough despite the dropped upload: the alert below is about the content of
  // the sheet, so the file did arrive.
  await confirm(page).click();
  await notice.getByRole('button', { name: 'OK' }).click();
  await expect(page.getByRole('alert')).toContainText('«Cognome»');
  // '1' is the value of the option 'Consulente' chosen above, which has to outlast the error.
  await expect(page.getByLabel('Contratto delle nuove persone *')).toHaveValue('1');

  // Unlike a lost upload, a lost request to read the sheet is shown to the user, who confirms
  // again without picking the file anew.
  await service.answer({ base: 'training', path: 'extract/xls', drop: true, times: 1 });
  await pick(page, service, 'corso-antincendio.xlsx');
  await confirm(page).click();
  await notice.getByRole('button', { name: 'OK' }).click();
  await expect(page.getByRole('alert')).toBeVisible();
  await confirm(page).click();
  await notice.getByRole('button', { name: 'OK' }).click();
  await expect(review(page)).toBeVisible();
  // A summary belongs to the kind of import it was made for, so choosing another kind discards it.
  await page.getByLabel('Che cosa vuoi importare?').selectOption('Mansioni');
  await expect(review(page)).toHaveCount(0);
});

test('the summary of an import shows fields that only the service knows', async ({ page, service }) => {
  await page.route('**/kmxdata/schema/employee/list-view?*', async (route) => {
    const response = await route.fetch();
    const view: EmployeeSchemaView = await response.json();
    // The new field needs an entry in both lists of the view, and its model 'size' must equal the
    // key that is added to the item below.
    const updateView = [...view.updateView, { model: 'size', label: 'Taglia' }];
    await route.fulfill({ response, json: { ...view, updateCol: [...view.updateCol, 'size'], updateView } });
  });
  await page.route('**/extract/xls?*', async (route) => {
    const response = await route.fetch();
    const summary: ItemsExtract = await response.json();
    // Keeps a single new person, so the last row of the table is the one with the size.
    await route.fulfill({ response, json: { ...summary, items: [{ ...summary.items[0], size: 'XL' }] } });
  });
  await enter(page, 'anna', IMPORT);
  await pick(page, service, 'corso-antincendio.xlsx');
  await page.getByLabel('Contratto delle nuove persone *').selectOption('Dipendente');
  await confirm(page).click();
  const table = page.getByRole('table', { name: 'Nuovi' });
  await expect(table.getByRole('columnheader').last()).toHaveText('Taglia');
  await expect(table.getByRole('row').last().getByRole('cell').last()).toHaveText('XL');
});

test('adds and removes groups by keyboard, and reverts those that the service refuses', async ({
  page,
  service,
}) => {
  await enter(page, 'anna', `context/${SCHOOL}/kmxdata/settings`);
  // Needs the exact name, as 'Docenti' is also the beginning of 'Docenti di riserva'.
  const group = (name: string) => page.getByRole('checkbox', { name, exact: true });
  await press(button(page, 'Rimuovi Membri'));
  await expect(group('Membri')).not.toBeChecked();
  await reach(page.getByPlaceholder('Cerca gruppi'));
  await page.keyboard.type('DOCENTI');
  // The search ignores case: 'DOCENTI' finds both 'Docenti' and 'Docenti di riserva'.
  await expect(page.getByRole('checkbox')).toHaveCount(2);
  await service.answer({
    path: 'kmxdata/setting/groups',
    method: 'POST',
    refuse: { error: 'Non ora' },
    times: 1,
  });
  await reach(group('Docenti'));
  await page.keyboard.press('Space');
  await expect(page.getByRole('alertdialog')).toContainText('Docenti. Non ora');
  await page.keyboard.press('Enter');
  // The refused group has to lose its check mark again once the message is closed.
  await expect(group('Docenti')).not.toBeChecked();
  await reach(group('Docenti di riserva'));
  const saved = page.waitForResponse(/setting\/groups\?/);
  await page.keyboard.press('Space');
  await expect(button(page, 'Rimuovi Docenti di riserva')).toBeVisible();
  // The button can appear before the service has answered. Waiting here makes sure that the delays
  // set next apply to the two groups that follow.
  await saved;

  // Each delay of a second keeps its request open while the tabs are switched, so both choices
  // must survive leaving the tab before they're saved.
  await service.answer({ path: 'kmxdata/setting/groups', method: 'POST', delay: 1000, times: 2 });
  await page.getByPlaceholder('Cerca gruppi').fill('');
  await group('Segreteria').click();
  await group('Scuole').click();
  await tab(page, 'Importa').click();
  await tab(page, 'Gruppi').click();
  await expect(group('Segreteria')).toBeChecked();
  await expect(group('Scuole')).toBeChecked();

  // Discards what the page remembers, so the check marks below show what the service has stored,
  // including that the refused group wasn't.
  await page.reload();
  await expect(group('Docenti di riserva')).toBeChecked();
  await expect(group('Membri')).not.toBeChecked();
  await expect(group('Docenti')).not.toBeChecked();
});

test("read-only users see the groups of the registry, but can't import a file", async ({ page }) => {
  await enter(page, 'bruno', `context/${SCHOOL}/kmxdata/settings`);
  await expect(page.getByRole('checkbox', { name: 'Membri' })).toBeDisabled();
  await expect(button(page, 'Rimuovi Membri')).toHaveCount(0);
  await tab(page, 'Importa').click();
  // Shows that the tab has loaded; otherwise the missing file input would prove nothing.
  await expect(page.getByText('Allievi.xlsx')).toBeVisible();
  await expect(page.locator('input[type=file]')).toHaveCount(0);
});
