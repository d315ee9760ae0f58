/*
 * Browser tests of the frame around the documents of a box: its tabs, the choice of category, the
 * menu for creating things, and what appears when the categories fail to load. The tests go to a
 * path built by `app`, choose a category and check which tabs, buttons and rows the user gets. The
 * locator functions search the page anew on each use, so they stay valid after a reload. A check
 * that something is absent often follows a wait for rows or a table, because a page that is still
 * empty would pass it too.
 */
import type { Page } from '@playwright/test';

import { test } from './callers';
import { dialog, enter, expect, signIn } from './fixtures';
import { add, pick, save } from './training';

/**
 * Ids of the boxes "Corso antincendio", where Bruno manages the courses, and "Sicurezza sul lavoro", where he is an
 * ordinary member.
 */
const [SCHOOL, JOINERY] = [501, 103];
/**
 * Without a leading slash, the path is resolved below the base URL and keeps any path that the
 * base has.
 */
const app = (box: number) => `context/${box}/certificate-bi`;

const category = (page: Page) => page.getByLabel('Categoria di documenti');
const chosen = (page: Page) => category(page).locator('option:checked');
const tab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true });
const plus = (page: Page) => page.getByRole('button', { name: 'Crea', exact: true });
/**
 * Names match regardless of case here, so a button labelled "Aggiungi Documento" is found as well.
 */
const newDocument = (page: Page) => page.getByRole('button', { name: 'Aggiungi documento' });
const newType = (page: Page) => page.getByRole('button', { name: 'Aggiungi tipo di documento' });

test('contrast themes tell the open tab from the others, and a dialog from the page', async ({ page }) => {
  await page.emulateMedia({ forcedColors: 'active' });
  await enter(page, 'anna', app(SCHOOL));
  const colour = (name: string) => tab(page, name).evaluate((tab) => getComputedStyle(tab).backgroundColor);
  // This waits for the tabs. The colours below are read once, and `toBe` doesn't retry.
  await expect(tab(page, 'Documenti')).toHaveAttribute('aria-selected', 'true');
  expect(await colour('Documenti')).not.toBe(await colour('Ruoli'));
  await page.getByRole('button', { name: 'Scrivi un messaggio' }).click();
  // Forced colours remove box shadows, so an outline has to mark the edge of the dialog.
  await expect(page.getByRole('dialog')).toHaveCSS('outline-style', 'solid');
});

test('each tab has its own URL, and only the tab of documents can show all categories together', async ({
  page,
}) => {
  await enter(page, 'anna', app(SCHOOL));
  await category(page).selectOption('All/Tutti');
  // Row 0 holds the column headings, so `nth(1)` is the first document.
  await expect(page.getByRole('row').nth(1)).toBeVisible();
  await tab(page, 'Tipi di documento').click();
  await expect(page).toHaveURL(/certificate-bi\/courses/);
  await expect(page.getByRole('table', { name: 'Tipi di documento' })).toBeVisible();
  await expect(category(page).getByRole('option', { name: 'All/Tutti' })).toHaveCount(0);
  // The choice of all categories can't be kept on this tab, so a single category takes its place
  // until Back restores it.
  await expect(chosen(page)).toHaveText('Formazione obbligatoria');

  await page.goBack();
  await expect(tab(page, 'Documenti')).toHaveAttribute('aria-selected', 'true');
  await expect(chosen(page)).toHaveText('All/Tutti');
  await category(page).selectOption('Antincendio ed emergenze');
  await page.reload();
  await expect(chosen(page)).toHaveText('Antincendio ed emergenze');

  // A phone scrolls the row of tabs to the open one. Browsers scroll by whole pixels, so a fraction of one may be missing.
  await page.setViewportSize({ width: 390, height: 844 });
  await page.goto(`${app(SCHOOL)}/acl`);
  await expect(tab(page, 'Impostazioni')).toBeInViewport({ ratio: 0.99 });
});

test("shows edit buttons according to the category's current rights, not those stored in the browser", async ({
  page,
}) => {
  await enter(page, 'bruno', app(JOINERY));
  const menus = page.getByRole('row').getByRole('button', { name: 'Opzioni' });
  await category(page).selectOption('Dispositivi di protezione');
  await expect(menus.first()).toBeVisible();
  await plus(page).click();
  await expect(newDocument(page)).toBeEnabled();
  await expect(newType(page)).toBeEnabled();
  // The menu has to be closed before the category behind it is changed.
  await page.keyboard.press('Escape');

  await category(page).selectOption('Formazione obbligatoria');
  await expect(menus).toHaveCount(0);
  await expect(page.getByRole('row').getByRole('checkbox')).toHaveCount(0);
  await plus(page).click();
  await expect(newDocument(page)).toBeDisabled();
  await expect(newType(page)).toBeDisabled();

  // Rights stored in the browser must not replace those that the service sends.
  await page.evaluate(() => {
    // Only the title and the right are falsified. The rest of the entry stays, so the reload still
    // leads to the same category.
    const kept = JSON.parse(localStorage['kmx_selected_doc_type']);
    localStorage['kmx_selected_doc_type'] = JSON.stringify({ ...kept, title: 'Vecchia', can_edit: true });
  });
  await page.reload();
  await expect(chosen(page)).toHaveText('Formazione obbligatoria');
  // Without this wait, the count of 0 below would also hold for a list that hasn't loaded yet.
  await expect(page.getByRole('row').nth(1)).toBeVisible();
  await expect(menus).toHaveCount(0);

  // The text breaks off inside a key, so `JSON.parse` would throw on it. The page has to open with
  // a category all the same.
  await page.evaluate(() => localStorage.setItem('kmx_selected_doc_type', '{"id'));
  await page.goto(app(JOINERY));
  await expect(chosen(page)).toHaveText('Dispositivi di protezione');
});

test('course administrators can create documents in categories that they may not change', async ({
  page,
}) => {
  await enter(page, 'bruno', app(SCHOOL));
  await category(page).selectOption('Formazione obbligatoria');
  await expect(page.getByRole('row').nth(1)).toBeVisible();
  // Bruno can't edit the rows of this category, yet the steps below create a document in it.
  await expect(page.getByRole('row').getByRole('button', { name: 'Opzioni' })).toHaveCount(0);
  await add(page, 'Aggiungi Documento');
  await pick(page, 'Seleziona persone', 'alice agazzi');
  await pick(page, 'Scegli il tipo di documento', 'rischio basso');
  await dialog(page).getByRole('textbox', { name: 'Data di rilascio' }).fill('5/2/1999');
  await save(page, 'Documento salvato.');
});

test('retries categories that failed to load, and tells users who can see none', async ({
  page,
  elsewhere,
  service,
}) => {
  // Only one request is refused, so the one sent by "Riprova" gets through.
  await service.answer({ path: 'kmxdata/category/list', times: 1, refuse: { error: 'Archivio chiuso' } });
  await enter(page, 'anna', app(SCHOOL));
  await expect(page.getByText('Archivio chiuso')).toBeVisible();
  await expect(tab(page, 'Documenti')).toBeHidden();
  await page.getByRole('button', { name: 'Riprova' }).click();
  await expect(tab(page, 'Documenti')).toBeVisible();
  await expect(page.getByRole('row').nth(1)).toBeVisible();

  await signIn(elsewhere, 'carla');
  await elsewhere.goto(app(SCHOOL));
  await expect(elsewhere.getByText('There are no document categories that you can see.')).toBeVisible();
});
