/*
 * Checks the list of files of a box and of the boxes below it: searching, turning pages, switching
 * the view and renaming. Most tests look at the page and also at the requests that the service
 * recorded for the list, because some mistakes, such as a needless reload, can't be seen on the
 * screen. Refused or lost answers are queued just before the click that should meet them.
 */
import { Page } from '@playwright/test';

import { test } from './callers';
import { openEditor, saveButton } from './deeds/steps';
import { middleOf, pressQuickly } from './double-clicks';
import { dialog, enter, expect } from './fixtures';
import { Uploads } from './uploads';

/**
 * Limits the search for elements to the main area. Dialogs are looked up on the page instead.
 */
const main = (page: Page) => page.getByRole('main');
const files = (page: Page) => main(page).locator('vn-ridirer-item');

test('finds a file of a lower level from any page, opens it, and leads to its box', async ({
  page,
  service,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  // The ampersand, the percent sign and the commas show that such a name survives storing,
  // searching and display unharmed.
  const filename = 'Sconti R&D 50%, tutte le condizioni per i rivenditori, revisione 12.PDF';
  // The file goes into box 110 while the page is opened at box 1, so it can only be found through
  // the lower levels.
  await anna.write(110, 'Ecco.', 'files', { type: 'dropbox', link: 'https://drive.example/a', filename });
  await enter(page, 'anna', 'context/1/docs');
  await expect(files(page)).toHaveCount(10);
  await expect(files(page).first()).toContainText('Cucina famiglia Rossi');
  // Moves away from the first page on purpose: the search below must start again at page_number 1,
  // or its single result would be missed.
  await main(page).getByRole('button', { name: '3', exact: true }).click();
  await expect(main(page).getByText('Pagina 3/')).toBeVisible();

  const search = main(page).getByRole('combobox').first();
  await search.fill('R&D 50%');
  await search.press('Enter');
  // The result must be on the page before the recorded requests are read, otherwise the last one
  // could still belong to the page turn.
  await expect(files(page)).toHaveCount(1);
  const asked = await service.requests('doc/updateDoc');
  expect(asked.at(-1)!.body).toMatchObject({
    open_search: 'R&D 50%',
    page_number: 1,
    in_all_child: 'yes',
    order_by: 'datelast',
  });

  await files(page).getByRole('button', { name: filename, exact: true }).click();
  await expect(page.getByRole('dialog').getByText(filename).first()).toBeVisible();
  await page.keyboard.press('Escape');
  // The link in the row names the box that holds the file and leads to that box's own list, where
  // the file appears again.
  await files(page).getByRole('link', { name: 'Cucina famiglia Rossi' }).click();
  await expect(page).toHaveURL(/context\/110\/docs$/);
  await expect(files(page).getByRole('button', { name: filename, exact: true })).toBeVisible();
});

test('turning the page of a list scrolls to its top, also after a double click or a retry', async ({
  page,
  service,
}) => {
  await enter(page, 'anna', 'context/1/docs');
  const next = main(page).getByRole('button', { name: 'Pagina successiva' });
  await next.scrollIntoViewIfNeeded();
  // The position is measured once, before the first click. Both clicks then hit the same point of
  // the screen, wherever the button has moved meanwhile.
  const there = await middleOf(next);
  // The second click of a double click no longer hits the button, because the page has scrolled to its top.
  const between = () => expect(files(page).first()).toBeInViewport();
  await pressQuickly(page, { isThumb: false, gap: 150, between }, [there, there]);
  // Page 2 and not 3 proves that the double click turned just one page.
  await expect(main(page).getByText('Pagina 2/')).toBeVisible();

  // Refuses a single request, so the click fails and the retry gets through to page 3.
  await service.answer({ path: 'doc/updateDoc', refuse: { error: 'Manutenzione' }, times: 1 });
  await next.click();
  await main(page).getByRole('button', { name: 'Riprova' }).click();
  await expect(main(page).getByText('Pagina 3/')).toBeVisible();
  await expect(files(page).first()).toBeInViewport();

  // Searching instead of retrying keeps the focus in the search field.
  await service.answer({ path: 'doc/updateDoc', refuse: { error: 'Manutenzione' }, times: 1 });
  // This page turn fails like the one before, but now the user leaves the error by searching.
  await next.click();
  await expect(main(page).getByRole('alert')).toHaveText('Manutenzione');
  const search = main(page).getByRole('combobox').first();
  await search.fill('a');
  await search.press('Enter');
  await expect(main(page).getByText('Pagina 1/')).toBeVisible();
  // A loaded page scrolls the list to its top, but after a search that must not take the focus
  // away from someone who may go on typing.
  await expect(search).toBeFocused();
});

test('a search finds nothing in lower levels if they were excluded before', async ({ page, service }) => {
  await enter(page, 'anna', 'context/1/docs');
  await expect(files(page)).toHaveCount(10);
  await main(page).getByRole('button', { name: 'Filtri', exact: true }).click();
  // The choice is made before any text is entered, and the search must respect it: the request
  // carries in_all_child "no", whereas the first test sends "yes" without touching the filter.
  await page.getByRole('checkbox', { name: 'Sottolivelli' }).uncheck();
  await page.keyboard.press('Escape');
  const search = main(page).getByRole('combobox').first();
  await search.fill('catalogo');
  await search.press('Enter');
  await expect(main(page).getByText('Nessun risultato per “catalogo”')).toBeVisible();
  const asked = await service.requests('doc/updateDoc');
  expect(asked.at(-1)!.body).toMatchObject({ open_search: 'catalogo', in_all_child: 'no' });
});

test('the list view aligns its columns without loading the files again', async ({ page, service }) => {
  await enter(page, 'anna', 'context/1/docs');
  await expect(files(page)).toHaveCount(10);
  // Taken after the first ten files are visible, so the initial load is already counted.
  const asked = (await service.requests('doc/updateDoc')).length;
  await main(page).getByRole('button', { name: 'Lista' }).click();
  for (const column of ['vn-file-name', 'a', 'time', 'vn-avatar']) {
    // Measures how far the left edge of each cell lies from that of the first one: edges at 240,
    // 240 and 248 would give 0, 0 and 8. The inner function runs in the browser, so it can't use
    // variables of the test.
    const offsets = () =>
      files(page)
        .locator(column)
        .evaluateAll((cells) => {
          const edges = cells.map((cell) => cell.getBoundingClientRect().left);
          return edges.map((edge) => edge - edges[0]);
        });
    // Ten zeros demand exactly one such cell per file as well as equal edges. Polling allows for a
    // layout that is still settling.
    await expect.poll(offsets).toEqual(Array(10).fill(0));
  }
  // The same number as before the switch means that the view was rebuilt from the files already
  // loaded.
  expect(await service.requests('doc/updateDoc')).toHaveLength(asked);

  // A report has no file name, and opens in its own viewer.
  await files(page).getByRole('button', { name: 'Visite al catalogo, mese per mese', exact: true }).click();
  await expect(page.getByRole('dialog').locator('vn-report')).toBeVisible();
});

test('another new name after a lost response replaces the first one, which was saved with its extension', async ({
  page,
  service,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  const uploads = await Uploads.of(anna, service.address);
  const attachments = [await uploads.upload('Conti.txt', 'totals', 'text/plain')];
  await anna.write(110, 'Ecco', 'files', { type: 'internal', attachments });
  await enter(page, 'anna', 'context/110/docs');
  await openEditor(page, 'Conti.txt');
  const name = dialog(page).getByLabel('Nome del file');
  // Typed without an extension, as is the second name below.
  await name.fill('Pianta');
  // The client repeats the request once by itself.
  await service.answer({ path: 'doc/updateDoc', action: 'update', drop: 'answer', times: 2 });
  await saveButton(page).click();
  await expect(dialog(page).getByRole('alert')).toBeVisible();
  await name.fill('Pianta nuova');
  await saveButton(page).click();
  await expect(dialog(page)).toHaveCount(0);
  // The extension of the uploaded file must return exactly once, although the dialog was opened
  // for "Conti.txt" and the stored name has changed since.
  await expect(files(page).getByRole('button', { name: 'Pianta nuova.txt', exact: true })).toBeVisible();
});
