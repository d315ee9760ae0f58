/*
 * Checks that the pages about training documents give the same answer to whether a person lacks a
 * document. A new type of document is made mandatory for Alice Agazzi alone, so each count is
 * either 0 or 1. The test then takes it through three states, never issued, valid and expired, and
 * calls `expectLacking` after each. That function visits the course list, the statistics with
 * their CSV report, Alice's own dialog and the shop.
 */
import type { Page } from '@playwright/test';

import type { DocType, Employee } from '../src/contract/training';
import { test } from './callers';
import { Category } from './category';
import { dialog, enter, expect, press, reach, showTab } from './fixtures';
import { add, pick, row, rows, save, savedReport } from './training';

/** Id of the box "Corso antincendio". */
const SCHOOL = 501;
const DOCUMENTS = `context/${SCHOOL}/certificate-bi`;
/** Comes first in lists that are sorted by title. */
const TITLE = 'Abilitazione nautica';

/** Checks on every page that shows it whether the only person who needs this document lacks it. */
async function expectLacking(page: Page, { id }: DocType, isLacking: boolean): Promise<void> {
  await page.goto(`${DOCUMENTS}/courses?courses=${id}`);
  await page.getByRole('switch', { name: 'Mostra quanti documenti sono da fare' }).check();
  await expect(rows(page)).toHaveCount(1);
  await expect(page.getByRole('link', { name: `Da fare: 1, ${TITLE}` })).toHaveCount(isLacking ? 1 : 0);
  await expect(rows(page).getByRole('cell').nth(4)).toHaveText(isLacking ? '1' : '-');

  await page.goto(`${DOCUMENTS}/stats?filter_course_todo=coursetodonew&filter_course_id=${id}`);
  const report = page.getByRole('button', { name: 'CSV' });
  // The number of rows is read only when the report can be saved, so that an empty list isn't
  // mistaken for a result while it loads.
  await expect(report).not.toHaveAttribute('aria-disabled');
  await expect(row(page, 'Agazzi Alice')).toHaveCount(isLacking ? 1 : 0);
  expect(await savedReport(page, report)).toHaveLength(isLacking ? 1 : 0);

  await page.goto(`${DOCUMENTS}/stats?q=Agazzi%20Alice`);
  // Alice may lack other documents too, so the dialog is compared with the number in her own row
  // and not with a fixed one.
  const count = await rows(page).getByRole('cell').last().innerText();
  await press(page.getByRole('button', { name: 'Agazzi Alice' }));
  await showTab(dialog(page), 'Doc. type da fare');
  const missing = dialog(page).locator('tbody').getByRole('row');
  await expect(missing).toHaveCount(Number(count));
  await expect(missing.filter({ hasText: TITLE })).toHaveCount(isLacking ? 1 : 0);

  await page.goto(`context/${SCHOOL}/shop-bi`);
  // Only one person needs the document, so the share of those who have it is either none or all.
  await expect(row(page, TITLE)).toContainText(isLacking ? '0% (0)' : '100% (1)');
}

test('all pages agree on who lacks a document: before it is issued, while it is valid, and after it expired', async ({
  page,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  const category = await Category.open('Formazione obbligatoria', anna, SCHOOL);
  const { items } = await anna.askTraining(
    SCHOOL,
    '23',
    'employees?env=production&open_search=Agazzi%20Alice',
  );
  const [{ id }]: Employee[] = items;
  const docType = await category.createType(TITLE);
  const data = { title: 'Chi va in barca', employees: [{ id }], courses: [docType] };
  // Alice is the only member of this designation, and it asks for the new type: that makes her the
  // one who needs it.
  await category.ask('POST', 'designation/course', { data });
  await enter(page, 'anna', DOCUMENTS);
  await expectLacking(page, docType, true);

  await page.goto(DOCUMENTS);
  await add(page, 'Aggiungi Documento');
  await pick(page, 'Seleziona persone', 'agazzi alice');
  await pick(page, 'Scegli il tipo di documento', TITLE);
  const issued = dialog(page).getByRole('textbox', { name: 'Data di rilascio' });
  // Computed in the page, so it follows the browser's clock and time zone. `Date` carries days
  // below 1 into the month before: on 1 March 2026, `day(1, 1)` gives 28 February 2025.
  const day = (years: number, days: number) =>
    page.evaluate(
      ([years, days]) => {
        const now = new Date();
        return new Date(now.getFullYear() - years, now.getMonth(), now.getDate() - days).toLocaleDateString(
          'it',
        );
      },
      [years, days],
    );
  await issued.fill(await day(0, 0));
  await save(page, 'Documento salvato.');
  await expectLacking(page, docType, false);

  // The document is valid for a year, so with this date of issue it expired yesterday.
  await page.goto(`${DOCUMENTS}?cid=${docType.id}`);
  await press(row(page, TITLE).getByRole('button', { name: 'Opzioni' }));
  await page.getByRole('menuitem', { name: 'Modifica', exact: true }).press('Enter');
  await reach(issued);
  await issued.fill(await day(1, 1));
  await save(page, 'Documento salvato.');
  // Waits until the list shows the new state before the other pages are opened.
  await expect(row(page, TITLE)).toContainText(/scaduto/i);
  await expectLacking(page, docType, true);
});
