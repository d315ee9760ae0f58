/*
 * Checks the lists that link people and roles to required document types. Changes are made in the
 * browser, while a second connection to the service reads the stored result or plays the part of a
 * colleague. Both work on the same category of the same box, so the test can compare what the page
 * shows with what was really saved.
 */
import type { Page } from '@playwright/test';

import type { Designation, Mansione } from '../src/contract/training';
import { test } from './callers';
import { Category } from './category';
import { dialog, enter, expect, press, reach } from './fixtures';
import { add, pick, row, rows, save } from './training';

/** Id of the box "Corso antincendio". Bruno may only read its category "Formazione obbligatoria". */
const SCHOOL = 501;
const app = `context/${SCHOOL}/certificate-bi`;
/**
 * This attribute has 40 people at the start, and the counts in the tests rely on that.
 */
const OF_40 = 'Già formati altrove';

/**
 * Takes the last match, since a click on a locator that finds several buttons would fail.
 */
const button = (page: Page, name: string) => dialog(page).getByRole('button', { name, exact: true }).last();
/**
 * Needs the exact name, because "Tipo di documento" is also the beginning of "Tipo di documento
 * escluso".
 */
const field = (page: Page, name: string) => dialog(page).getByRole('combobox', { name, exact: true });
/**
 * Counts chosen entries by their remove buttons, whatever field of the dialog they belong to.
 */
const chips = (page: Page) => dialog(page).getByRole('button', { name: /^Rimuovi/ });
const SAVED = 'Tipo di documento salvato.';

test('renaming an attribute keeps all its people, also one added meanwhile', async ({
  page,
  service,
  signedIn,
}) => {
  const category = await Category.open('Formazione obbligatoria', await signedIn('davide'), SCHOOL);
  const before = await category.list<Required<Designation>>('designation');
  const attribute = before.find(({ title }) => title === OF_40)!;
  const known = new Set(attribute.employees.map(({ id }) => id));
  // Picks someone who belongs to another attribute but not to this one. The default covers entries
  // without a list of people.
  const newcomer = before.flatMap(({ employees = [] }) => employees).find(({ id }) => !known.has(id))!;

  await enter(page, 'anna', `${app}/designation`);
  await press(row(page, OF_40).getByRole('button', { name: 'Modifica' }));
  const title = dialog(page).getByRole('textbox', { name: 'Titolo del ruolo' });
  await title.fill('Formati da altri');
  const path = `designation/course/${attribute.id}`;
  const data = { ...attribute, employees: [...attribute.employees, newcomer] };
  // The colleague's change is stored while the dialog is open, so the form on the page still knows
  // only 40 people.
  await category.ask('PUT', path, { data });

  // Queued after the colleague's request, which has the same method and path and could otherwise
  // use up the single refusal.
  await service.answer({ method: 'PUT', path: `kmxdata/${path}`, times: 1, refuse: { error: 'Non ora' } });
  await title.press('Enter');
  await expect(dialog(page).getByRole('alert')).toHaveText('Non ora');
  await press(button(page, 'Indietro'));
  await expect(title).toHaveValue('Formati da altri');
  // Still 40 people after the refusal: nothing typed or chosen was lost, and the newcomer isn't
  // known here yet.
  await expect(chips(page)).toHaveCount(attribute.courses.length + attribute.exclude_courses.length + 40);
  await save(page, SAVED);

  await press(row(page, 'Formati da altri').getByRole('button', { name: /^#41/ }), 'Shift+Tab');
  await expect(dialog(page).getByRole('listitem')).toHaveCount(41);
  const after = (await category.list<Required<Designation>>('designation')).find(
    ({ id }) => id === attribute.id,
  );
  // Compares the whole entry. Only the title may differ from what the colleague stored, so the
  // newcomer, the other 40 people and all document types must still be there.
  expect(after).toEqual({ ...data, title: 'Formati da altri' });
});

test("a new role appears first with its document types, and can't be renamed", async ({ page, signedIn }) => {
  await enter(page, 'anna', `${app}/mansione`);
  await expect(rows(page)).toHaveCount(60);
  await add(page, 'Aggiungi mansione/gruppo');
  await expect(dialog(page)).toHaveAccessibleName(/Aggiungi mansione\/gruppo/);
  const title = dialog(page).getByRole('textbox', { name: 'Titolo della mansione/gruppo' });
  await title.fill('Collaudatore');
  await pick(page, 'Tipo di documento', 'preposto');
  await pick(page, 'Tipo di documento escluso', 'dirigente');
  await save(page, SAVED);
  await expect(rows(page).first()).toContainText('Collaudatore');
  await expect(rows(page).first()).toContainText(/preposto/i);

  await press(rows(page).first().getByRole('button', { name: 'Modifica' }));
  await expect(chips(page)).toHaveCount(2);
  // The title field that was filled when adding the role is missing when editing it.
  await expect(title).toHaveCount(0);
  await reach(field(page, 'Tipo di documento'));
  // The two presses together remove one chip, the included type. The excluded one stays, as the
  // stored role confirms below.
  await page.keyboard.press('Backspace');
  await page.keyboard.press('Backspace');
  await expect(chips(page)).toHaveCount(1);
  await save(page, SAVED);
  await expect(rows(page).first()).not.toContainText(/preposto/i);
  const category = await Category.open('Formazione obbligatoria', await signedIn('anna'), SCHOOL);
  expect(await category.find<Mansione>('mansione', 'Collaudatore')).toMatchObject({
    courses: [],
    exclude_courses: [{ title: expect.stringMatching(/dirigente/i) }],
  });
});

test('keeps the chosen kind of roles after a reload', async ({ page }) => {
  await enter(page, 'anna', `${app}/mansione`);
  const kind = page.getByRole('combobox', { name: 'Seleziona mansione/gruppo' });
  await expect(kind.getByRole('option').first()).toHaveText('Mansione');
  await kind.selectOption('Livelli di rischio');
  // This kind has only three entries, against 60 in the list shown first, so the count tells
  // whether the choice was applied again after the reload.
  await expect(rows(page)).toHaveCount(3);
  await page.reload();
  await expect(rows(page)).toHaveCount(3);
  await expect(kind.locator('option:checked')).toHaveText('Livelli di rischio');
});

test('read-only users can open an attribute, but see no buttons to edit', async ({ page }) => {
  await enter(page, 'bruno', `${app}/designation`);
  await expect(row(page, OF_40)).toBeVisible();
  const edit = page.getByRole('button', { name: /^Modifica/ });
  await expect(edit).toHaveCount(0);
  await press(row(page, OF_40).getByRole('button', { name: OF_40, exact: true }));
  await expect(dialog(page).getByRole('listitem')).toHaveCount(40);
  // The arrow key moves from the people to the neighbouring tab, whose list has a single entry.
  await dialog(page).getByRole('tab', { name: 'Persone' }).press('ArrowRight');
  await expect(dialog(page).getByRole('listitem')).toHaveCount(1);
  await page.keyboard.press('Escape');

  await page.getByLabel('Categoria di documenti').selectOption('Antincendio ed emergenze');
  // The same user does get edit buttons here, so the right to edit depends on the category. The
  // locator is evaluated anew at each check and can be reused after the switch.
  await expect(edit).toHaveCount(2);
});
