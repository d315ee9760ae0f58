/*
 * Tests the dialog that lists a person's training documents, opened from the statistics page of
 * the training box. The first test sets up a category's document types and a job attribute through
 * Anna's session, then walks through the dialog's tabs and reopens it under a filter with a future
 * date. The second switches to another person while a response is still on its way.
 */
import type { Employee } from '../src/contract/training';
import { test } from './callers';
import { Category } from './category';
import { dialog, enter, expect, hold, press } from './fixtures';
import { row } from './training';

/** Id of the box "Corso antincendio". */
const SCHOOL = 501;
const stats = `context/${SCHOOL}/certificate-bi/stats`;

test('a dialog shows all documents that a person has or needs, by tab', async ({
  page,
  service,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  const category = await Category.open('Formazione obbligatoria', anna, SCHOOL);
  const { items } = await anna.askTraining(SCHOOL, '23', 'employees?env=production&open_search=Cortesi');
  const ginevra = (items as Employee[]).find(({ first_name }) => first_name === 'Ginevra')!;
  const needed = await category.createType('Posa in quota', { required_by_law: 1 });
  const exempted = await category.createType('Lavoro in banchina');
  const attribute = {
    title: 'Ponteggista',
    employees: [ginevra],
    courses: [needed],
    exclude_courses: [exempted],
  };
  await category.ask('POST', 'designation/course', { data: attribute });
  // The certificate from 5 March 2001 expires on 5 March 2002, as the checks below show, so the
  // person has the document and yet it is still to be done.
  await category.give(needed, ginevra, '2001-03-05');

  await enter(page, 'anna', `${stats}?q=Cortesi`);
  const path = `kmxdata/single-report/by-user/${ginevra.id}`;
  // The first load is refused and "Riprova" loads again, which makes two requests. The count
  // further down thus shows that neither the double click nor the tabs asked once more.
  await service.answer({ method: 'GET', path, times: 1, refuse: { error: 'Non ora' } });
  const person = page.getByRole('button', { name: 'Cortesi Ginevra' });
  await person.dblclick();
  await expect(dialog(page)).toHaveCount(1);
  await expect(dialog(page)).toHaveAccessibleName('Cortesi Ginevra');
  await expect(dialog(page).getByRole('alert')).toHaveText('Non ora');
  await press(dialog(page).getByRole('button', { name: 'Riprova' }));
  // Combining the two locators keeps only rows inside the dialog, not those of the page behind it.
  const document = row(page, needed.title).and(dialog(page).getByRole('row'));
  await expect(document).toContainText('05 mar 2001');
  await expect(document).toContainText('05 mar 2002 SCADUTO');
  await expect(document.getByRole('img', { name: 'No' })).toHaveText('-');

  // This finds whichever tab is selected at the moment, so after each arrow key it means the next
  // tab. The entries below must therefore stay in the order of the tabs.
  const open = dialog(page).getByRole('tab', { selected: true });
  await open.focus();
  const panel = dialog(page).getByRole('tabpanel');
  for (const [name, expected] of [
    ['Doc. type da fare', `${needed.title} SCADUTO`],
    ['Mansioni+Gruppi/Doc. type', /^Id/],
    ['Ruoli/Doc. type', `Ponteggista${needed.title}`],
    ['Documenti esclusi', exempted.title],
  ] as const) {
    await page.keyboard.press('ArrowRight');
    await expect(open).toHaveText(name);
    await expect(panel).toContainText(expected);
  }
  await page.keyboard.press('Escape');
  await expect(person).toBeFocused();
  expect(await service.requests(path)).toHaveLength(2);

  // A document that expires before a future date may still be valid today.
  const due = `filter_course_todo=coursetodoupdate&filter_course_id=${needed.id}&expiry_by=2099-12-31`;
  await page.goto(`${stats}?${due}`);
  await person.click();
  await expect(dialog(page)).toContainText('in scadenza entro il 31 dic 2099');
  await expect(document).toContainText('05 mar 2002 scaduto a quella data');
});

test("a late response doesn't replace the documents of another person", async ({ page }) => {
  await enter(page, 'anna', `${stats}?q=Agazzi`);
  const release = await hold(page, '**/single-report/**');
  await page.getByRole('button', { name: 'Agazzi Alice' }).click();
  await expect(dialog(page)).toContainText('Agazzi Alice');
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'Agazzi Filippo' }).click();
  const documents = dialog(page).locator('tbody').getByRole('row');
  await expect(documents).not.toHaveCount(0);
  // Alice's response is held while Filippo's has filled the table. The texts are recorded before
  // the release and have to be the same after it.
  const before = await documents.allTextContents();
  await release();
  expect(await documents.allTextContents()).toEqual(before);
});
