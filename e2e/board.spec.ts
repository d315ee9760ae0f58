/*
 * Browser tests of the notes board of a box: handling a note by keyboard, text sizes in previews,
 * groups loaded on demand, and the way from a note to its own context. Tests that need special
 * notes write them through a signed-in caller before the page is entered, so the board has them
 * from its first load. The locator helpers search the page anew at each use and therefore stay
 * valid while the board redraws.
 */
import type { Page } from '@playwright/test';

import { test } from './callers';
import { enter, expect, press, reach } from './fixtures';

/** Id of the box "Cucina famiglia Rossi". */
const BOX = 110;

const main = (page: Page) => page.getByRole('main');
const sheets = (page: Page) => main(page).locator('vn-postick-item');
/**
 * The text filter matches substrings and ignores case, so the title must not occur in another note
 * of the same board.
 */
const sheet = (page: Page, title: string) => main(page).getByRole('listitem').filter({ hasText: title });
const viewer = (page: Page) => page.locator('vn-image-display');

const note = (title: string, content: string) => ({ type: 'blogging', title, content });

test('a note can be opened, edited and deleted by keyboard, and its HTML is harmless', async ({
  page,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  // 14 characters times 200 put 2,800 characters of markup before the one visible word. A preview
  // cut off inside the markup would fail the later check for "Noce".
  const style = 'color: brown; '.repeat(200);
  await anna.write(BOX, 'Ecco', 'blogging', note('Ante', `<p style="${style}">Noce</p>`));
  // The backticks let this sit inside the double-quoted `onerror` attribute without escaping. If
  // the handler ever ran, the page title would be "Rubato", which is checked at the very end,
  // after the note was shown and edited.
  const run = 'document.title = `Rubato`';
  const links = `<a href="https://legno.example/">Listino</a><img src="x" onerror="${run}"><pre>${'a '.repeat(200)}</pre>`;
  await anna.write(BOX, 'Ecco', 'blogging', note('Piano', `<p>Rovere ${links}</p>`));
  await enter(page, 'anna', `context/${BOX}/notes`);
  // The note written last stands first, so "Piano" precedes "Ante" until it is deleted.
  await expect(sheets(page).first()).toContainText('Rovere');

  const title = main(page).getByRole('button', { name: 'Piano', exact: true });
  await reach(title);
  // A single Tab must lead from the title to the groups button: the link within the note's HTML
  // may not be a stop between them.
  await page.keyboard.press('Tab');
  await expect(page.getByRole('button', { name: 'Mostra Gruppi destinatari: Piano' })).toBeFocused();
  await press(title, 'Shift+Tab');
  await expect(viewer(page).getByRole('link', { name: 'Listino' })).toBeVisible();

  await press(viewer(page).getByRole('button', { name: 'Opzioni: Piano' }));
  await press(page.getByRole('menuitem', { name: 'Modifica' }));
  const editor = page.getByRole('dialog', { name: 'Modifica questa nota' });
  await editor.getByRole('textbox', { name: 'Aggiungi titolo' }).fill('Piano cottura');
  await press(editor.getByRole('button', { name: 'Salva' }));
  await expect(viewer(page).getByRole('heading', { name: 'Piano cottura', exact: true })).toBeVisible();
  await expect(sheets(page).first()).toContainText('Piano cottura');

  await press(viewer(page).getByRole('button', { name: 'Opzioni: Piano cottura' }));
  // The arrow key works from the focused item, so it would be lost if pressed before the menu has
  // taken the focus.
  await expect(page.getByRole('menuitem').first()).toBeFocused();
  await page.keyboard.press('ArrowDown');
  await press(page.getByRole('menuitem', { name: 'Altre opzioni' }));
  await press(page.getByRole('button', { name: 'Elimina questo contenuto' }));
  await press(page.getByRole('button', { name: 'Sì' }));
  await expect(viewer(page)).toHaveCount(0);
  await expect(sheets(page).first()).toContainText('Noce');
  // `:focus` matches nothing once the focused element is removed, so these two counts show that
  // the focus was moved on to an element within the main area.
  await expect(page.locator(':focus')).toHaveCount(1);
  await expect(main(page).locator(':focus')).toHaveCount(1);
  await expect(page.getByText('Piano cottura', { exact: true })).toHaveCount(0);
  expect(await page.title()).not.toBe('Rubato');
});

test("in a note's preview, no text is larger than the title, on the board and in messages", async ({
  page,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  const large = '<h1>Ante</h1><p><span style="font-size: 36px">Noce</span> o <b>rovere</b></p>';
  await anna.write(BOX, 'Ecco', 'blogging', note('Piano', large));
  await enter(page, 'anna', `context/${BOX}/notes`);
  // One heading belongs to each preview. Both must be drawn first, because the styles below are
  // read once and not retried.
  await expect(page.getByRole('heading', { name: 'Ante' })).toHaveCount(2);
  for (const preview of ['vn-postick-item', 'vn-attachment-blog']) {
    const sizes = await page
      .locator(preview)
      .first()
      .evaluate((card) => {
        const sizeOf = (part: Element) => parseFloat(getComputedStyle(part).fontSize);
        const title = card.querySelector('vn-attachment-title') ?? card.querySelector('button')!;
        const text = card.querySelectorAll('vn-rich-text, vn-rich-text *');
        // The set reduces the container and all its descendants to their distinct sizes. An `h1`
        // left at 32px among text of 16px would give [16, 32] and fail the check for one size.
        return { title: sizeOf(title), text: [...new Set(Array.from(text, sizeOf))] };
      });
    expect(sizes.text).toHaveLength(1);
    expect(sizes.text[0]).toBeLessThanOrEqual(sizes.title);
  }
});

test('loads the groups of a note when they are opened, and again only after a failure', async ({
  page,
  service,
}) => {
  await enter(page, 'anna', `context/${BOX}/notes`);
  const asked = { path: 'message/messageUpdate', action: 'get-rel-groups-blog' };
  await service.answer({ ...asked, refuse: { error: 'Manutenzione' }, times: 1 });
  const groups = sheet(page, 'Colori').getByRole('button', { name: 'Mostra Gruppi' });
  await groups.click();
  await expect(page.getByRole('alert')).toHaveText('Manutenzione');
  await page.getByRole('button', { name: 'Riprova' }).click();
  const names = page.locator('vn-shared-groups').getByRole('listitem');
  await expect(names.first()).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(names.first()).toBeHidden();
  await groups.click();
  await expect(names.first()).toBeVisible();
  const requests = await service.requests(asked.path);
  // One request was refused and one came from the retry; opening the groups again after Escape
  // must not add a third. The filter is needed because other actions share this path.
  expect(requests.filter(({ body }) => body['action'] === asked.action)).toHaveLength(2);
});

test('the link of a note opens the notes of the context where it was written', async ({ page }) => {
  await enter(page, 'anna', `context/${BOX}/notes`);
  await sheet(page, 'Materiali approvati').getByRole('link').click();
  await expect(main(page).getByRole('heading', { level: 1 })).toHaveText('Materiali');
  await expect(sheets(page)).toHaveCount(1);
});
