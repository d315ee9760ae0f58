/*
 * Browser tests of the list of documents: search, pages, order, CSV reports, rights, expiry,
 * downloads and layout. A test enters the list as one user, changes what is listed, and compares
 * the table rows and the chips of the active filters. Failures are prepared with `service.answer`
 * before the step that meets them, `hold` keeps traffic back until the function it returns is
 * called, and `service.requests` tells what was asked for. The list changes asynchronously, so
 * tests wait for a known state, such as the 20 rows of a full page, before they read texts or
 * positions once.
 */
import type { Page } from '@playwright/test';

import { Ear } from './ear';
import { enter, expect, hold, press, reach, test } from './fixtures';

const SCHOOL = 'context/501/certificate-bi';

/**
 * The heading row lies outside `tbody`, so counts and positions refer to documents alone.
 */
const rows = (page: Page) => page.getByRole('table', { name: 'Documenti' }).locator('tbody tr');
/**
 * The accessible name of a chip begins with "Rimuovi", but its visible text is the filter alone,
 * such as "Bergamo, via Tasso". The tests find chips by the former and compare the latter.
 */
const chips = (page: Page) => page.getByRole('main').getByRole('button', { name: /^Rimuovi / });
const category = (page: Page) => page.getByRole('combobox', { name: 'Categoria di documenti' });
const searchForm = (page: Page) => page.getByRole('dialog', { name: 'Cerca documenti' });
/** The date that lies this many days from today, in the format of URLs. */
function day(ahead: number): string {
  // The Swedish locale writes dates as year-month-day. `new Date` reads such a text as midnight
  // UTC, so the result stands for today's date in Rome, whatever the time zone of the machine.
  const date = new Date(new Date().toLocaleDateString('sv', { timeZone: 'Europe/Rome' }));
  // Calculating in UTC avoids days of 23 or 25 hours. Days outside the month carry over: on the
  // first of March, -1 gives day 0, which is the last day of February.
  date.setUTCDate(date.getUTCDate() + ahead);
  return date.toISOString().slice(0, 10);
}
const openSearch = (page: Page) => page.getByRole('button', { name: 'Cerca documenti' }).click();

test('keeps the search in the URL: after a reload, with Back and for another user', async ({
  page,
  elsewhere,
}) => {
  await enter(page, 'anna', SCHOOL);
  await expect(rows(page)).toHaveCount(20);
  await category(page).selectOption('Antincendio ed emergenze');
  await expect(rows(page)).toHaveCount(20);

  // Traffic is held from here on, so that the state between submitting the search and its response
  // can be checked.
  const answer = await hold(page, '**/kmxdata/certificates?*');

  // The search is filled in by keyboard.
  await press(page.getByRole('button', { name: 'Cerca documenti' }));
  const form = searchForm(page);
  await expect(form.getByRole('combobox', { name: 'Seleziona tipi di documento' })).toBeFocused();
  // Fills in one of the fields with suggestions. The text is also used as a regular expression, so
  // it must not contain characters that are special there.
  const pick = async (field: string, text: string) => {
    await reach(form.getByRole('combobox', { name: field }));
    await page.keyboard.type(text);
    // Enter pressed too early could take an option from before the text was typed, so this waits
    // until the first option matches.
    await expect(page.getByRole('listbox').getByRole('option').first()).toContainText(new RegExp(text, 'i'));
    await page.keyboard.press('Enter');
  };
  await pick('Seleziona tipi di documento', 'primo soccorso');
  await pick('Seleziona tipi di documento', 'antincendio');
  await pick('Seleziona negozi', 'tasso');
  await reach(form.getByRole('textbox', { name: 'Rilasciato dal' }));
  await page.keyboard.type('1/2/2015');
  await press(form.getByRole('button', { name: 'Svuota: Rilasciato dal' }));
  // After clearing, the focus has to be back in the field, because the next date is typed into
  // whatever has the focus.
  await expect(form.getByRole('textbox', { name: 'Rilasciato dal' })).toBeFocused();
  await page.keyboard.type('1/3/2015');
  await reach(form.getByRole('combobox', { name: 'Seleziona campo del profilo 1' }));
  await page.keyboard.type('Reparto');
  await reach(form.getByRole('textbox', { name: 'Con Valore 1' }));
  // Unless they are encoded, "&" would end the parameter in the URL and "#" would end the whole
  // query. The comparisons after the reload show that both survive.
  await page.keyboard.type('R&D #1');

  await page.keyboard.press('Enter');
  await expect(form).toBeHidden();
  // The old rows stay until the response arrives.
  await expect(rows(page)).toHaveCount(20);
  await answer();
  // Five filters were set: two document types, one shop, one date and one profile field.
  await expect(chips(page)).toHaveCount(5);
  // The texts are read once below, so the old page of 20 rows has to be gone first.
  await expect(rows(page)).not.toHaveCount(20);
  const found = await rows(page).allInnerTexts();
  const chosen = await chips(page).allInnerTexts();
  expect(found.length).toBeGreaterThan(0);
  expect(chosen).toEqual(expect.arrayContaining(['Bergamo, via Tasso', 'Reparto: R&D #1']));

  // Checks that another state of the page shows the same search. `toHaveText` with an array
  // compares number and order and retries by itself, while `allInnerTexts` doesn't wait and
  // therefore needs the poll.
  const same = async (other: Page) => {
    await expect(chips(other)).toHaveText(chosen);
    await expect.poll(() => rows(other).allInnerTexts()).toEqual(found);
  };
  await page.reload();
  await same(page);
  // The second page gets nothing but the URL, so the search can't come from what the first browser
  // has stored.
  await enter(elsewhere, 'anna', page.url());
  await same(elsewhere);

  // The search for document types is dropped, since the new category doesn't have them. The rest is kept.
  await category(page).selectOption('Formazione obbligatoria');
  // The two document types are the first two chips, so `slice(2)` leaves the shop, the date and
  // the profile field.
  await expect(chips(page)).toHaveText(chosen.slice(2));
  await page.goBack();
  await same(page);

  await chips(page).last().focus();
  await page.keyboard.press('Enter');
  // Removes the chips from the last to the first. With five chips, one Enter before the loop and
  // four inside it, for `left` from 4 down to 1, remove them all. After each removal the focus has
  // to move to the new last chip, or the next Enter would go astray.
  for (let left = chosen.length - 1; left > 0; left -= 1) {
    await expect(chips(page)).toHaveText(chosen.slice(0, left));
    await expect(chips(page).last()).toBeFocused();
    await page.keyboard.press('Enter');
  }
  await expect(page.getByRole('button', { name: 'Cerca documenti' })).toBeFocused();
  // Each removal has added an entry to the history, so going back by the number of chips restores
  // the full search.
  await page.evaluate((steps) => history.go(-steps), chosen.length);
  await same(page);

  await openSearch(page);
  await form.getByRole('button', { name: 'Ripristina' }).click();
  // The search is closed without being submitted, so the checks below show that "Ripristina" takes
  // effect by itself.
  await page.keyboard.press('Escape');
  await expect(chips(page)).toHaveCount(0);
  await expect(rows(page)).toHaveCount(20);
  // `has` is also true for a parameter with an empty value, so the parameter must be gone
  // altogether.
  expect(new URL(page.url()).searchParams.has('cid')).toBe(false);
  await page.goBack();
  await same(page);
});

test('shows why documents failed to load, and never rows of the previous category', async ({
  page,
  service,
}) => {
  await service.answer({
    path: 'kmxdata/schema/employee/list-view',
    refuse: { error: 'Torna domani' },
    times: 1,
  });
  await enter(page, 'anna', SCHOOL);
  await expect(page.getByRole('alert').filter({ hasText: 'Torna domani' })).toBeVisible();
  await page.getByRole('button', { name: 'Riprova' }).click();
  await expect(rows(page)).toHaveCount(20);
  // Starts the change of category from page 2, to show further down that the new category begins
  // on page 1.
  await page.getByRole('button', { name: 'Pagina successiva' }).click();
  await expect(page.getByText('Pagina 2/')).toBeVisible();

  await service.answer({ path: 'kmxdata/certificates', refuse: { error: 'Non adesso' }, times: 1 });
  await category(page).selectOption('Macchine e attrezzature');
  await expect(page.getByRole('alert').filter({ hasText: 'Non adesso' })).toBeVisible();
  // Rows left over from the previous category would look as if they belonged to the new one.
  await expect(rows(page)).toHaveCount(0);
  // A failure must not be presented as an empty list.
  await expect(page.getByText('Nessun dato')).toBeHidden();
  await page.getByRole('button', { name: 'Riprova' }).click();
  await expect(page.getByText('Pagina 1/25')).toBeVisible();

  // Only the search needs the document types. It requests them again when it is opened.
  await service.answer({ path: 'kmxdata/courses', refuse: { error: 'Tipi chiusi' }, times: 2 });
  await category(page).selectOption('Antincendio ed emergenze');
  await expect(page.getByText('Pagina 1/50')).toBeVisible();
  await openSearch(page);
  await expect(searchForm(page).getByText('Tipi chiusi')).toBeVisible();
  await searchForm(page).getByRole('button', { name: 'Riprova' }).click();
  await expect(searchForm(page).getByRole('combobox', { name: 'Seleziona tipi di documento' })).toBeVisible();
});

test('a CSV report contains up to 1,000 documents, and is discarded when the list changes', async ({
  page,
  service,
}) => {
  await enter(page, 'anna', SCHOOL);
  const report = page.getByRole('main').getByRole('button', { name: 'Report' });
  const csv = page.getByRole('button', { name: 'Genera CSV' });
  const link = page.getByRole('link', { name: 'Apri CSV' });
  await expect(rows(page)).toHaveCount(20);
  await report.click();
  await expect(csv).toBeDisabled();
  await expect(page.getByText('Troppi documenti per un report')).toBeVisible();
  await page.keyboard.press('Escape');

  await category(page).selectOption('Antincendio ed emergenze');
  // With 20 rows per page, 50 pages mean 981 to 1,000 documents, which is within the limit for a
  // report.
  await expect(page.getByText('Pagina 1/50')).toBeVisible();
  await report.click();
  await service.answer({ path: 'kmxdata/certificates/download/csv', status: 500, times: 1 });
  await csv.click();
  await page.getByRole('dialog').getByRole('button', { name: 'Riprova' }).click();
  // The wait begins before the click on the link, because a window that opened earlier would be
  // missed.
  const opened = page.waitForEvent('popup');
  // `page.request` shares the cookies of the page, so the file is fetched with Anna's session and
  // without opening a window.
  const file = await page.request.get((await link.getAttribute('href'))!);
  // One line of headings and 1,000 documents.
  expect((await file.text()).trim().split('\n')).toHaveLength(1001);
  await expect(link).toHaveAttribute('rel', /noopener/);
  await link.click();
  await opened;
  await page.keyboard.press('Escape');

  await page.getByRole('button', { name: 'Scade il' }).click();
  await expect(page.getByRole('columnheader', { name: 'Scade il' })).toHaveAttribute(
    'aria-sort',
    'ascending',
  );
  await report.click();
  // The finished report has the old order, so the link disappears and a new report can be
  // generated.
  await expect(csv).toBeEnabled();
  await expect(link).toBeHidden();
  await page.keyboard.press('Escape');

  await openSearch(page);
  await searchForm(page).getByRole('textbox', { name: 'Rilasciato dal' }).fill('1/1/2099');
  await page.keyboard.press('Enter');
  await expect(rows(page)).toHaveCount(0);
  await report.click();
  // The button is disabled at both ends: above, with too many documents, and here with none.
  await expect(csv).toBeDisabled();
  await expect(page.getByText('Non ci sono documenti per un report')).toBeVisible();
});

test('each document has a checkbox of its own name, and a new category or order is heard', async ({
  page,
}) => {
  const ear = await Ear.at(page);
  await enter(page, 'anna', SCHOOL);
  const ticks = rows(page).getByRole('checkbox');
  await expect(ticks).toHaveCount(20);
  const names = await ticks.evaluateAll((boxes) => boxes.map((box) => box.ariaLabel));
  // A set drops duplicates, so two checkboxes with the same name would make it smaller than 20.
  expect(new Set(names).size).toBe(20);
  await expect(ticks.first()).toHaveAccessibleName(
    /^Acerbis Greta, Formazione specifica, rischio basso, \d\d /,
  );

  await category(page).selectOption('Antincendio ed emergenze');
  // The pattern excludes 0, so the announcement has to come from a list that has loaded.
  await ear.hears(/^Elementi: [1-9]\d*$/);
  await press(page.getByRole('button', { name: 'Scade il' }));
  await ear.hears('Scade il: in ordine crescente');
  // Enter goes to the same button without focusing it again, so the button must keep the focus
  // while the rows are reordered.
  await page.keyboard.press('Enter');
  await ear.hears('Scade il: in ordine decrescente');
});

test('shows edit buttons only in categories that the user may edit', async ({ page }) => {
  await enter(page, 'bruno', SCHOOL);
  const menus = page.getByRole('table').getByRole('button', { name: /^Opzioni/ });
  const all = page.getByRole('checkbox', { name: 'Seleziona tutto' });
  const upload = page.getByRole('button', { name: 'Carica un file per le righe selezionate' });
  await category(page).selectOption('Antincendio ed emergenze');
  await expect(menus).toHaveCount(20);
  // The upload button appears only while rows are selected.
  await all.check();
  await expect(upload).toBeVisible();
  await menus.first().click();
  const edit = page.getByRole('menuitem', { name: 'Modifica' });
  await expect(edit).toBeVisible();
  await page.keyboard.press('Escape');

  // The open menu belongs to one document, and closes when the next page replaces it.
  const answer = await hold(page, '**/kmxdata/certificates?*');
  await page.getByRole('button', { name: 'Pagina successiva' }).click();
  await menus.first().click();
  await expect(edit).toBeVisible();
  await answer();
  await expect(edit).toBeHidden();

  await category(page).selectOption('Formazione obbligatoria');
  await expect(rows(page)).toHaveCount(20);
  // This count is checked after the wait for 20 rows, but it also retries, in case those were
  // still the rows of the previous category.
  await expect(menus).toHaveCount(0);
  await expect(all).toBeHidden();
  await expect(upload).toBeHidden();
});

test('asks administrators to choose a category before they create a document', async ({ page }) => {
  await enter(page, 'anna', SCHOOL);
  // With all categories together, there is none that a new document could belong to.
  await category(page).selectOption('All/Tutti');
  const create = page.getByRole('button', { name: 'Crea', exact: true });
  await press(create);
  await expect(page.getByText('Scegli prima una categoria di documenti.')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Aggiungi Documento' })).toBeDisabled();
});

test('a document expires at midnight after its last day, without a reload', async ({ page }) => {
  // The clock has to be installed before the page loads, so that the page's own timers and dates
  // use it.
  await page.clock.install();
  const expired = page.getByRole('table').getByText('scaduto', { exact: false });
  // The same day as both limits lists just the documents that expire on it.
  await enter(page, 'anna', `${SCHOOL}?expiry_from=${day(-1)}&expiry_by=${day(-1)}`);
  await expect(rows(page).first()).toBeVisible();
  // The number of rows is read once, after the list has appeared. There has to be one mark for
  // each of them.
  await expect(expired).toHaveCount(await rows(page).count());

  await page.goto(`${SCHOOL}?expiry_from=${day(0)}&expiry_by=${day(0)}`);
  await expect(rows(page).first()).toBeVisible();
  await expect(expired).toHaveCount(0);
  // 25 hours, the length of the day on which summer time ends.
  await page.clock.fastForward('25:00:00');
  await expect(expired).toHaveCount(await rows(page).count());
});

test('saves files that browsers show no page for, and opens 3D models inside the page', async ({
  page,
  service,
}) => {
  await enter(page, 'anna', 'context/2602/certificate-bi');
  const links = page.getByRole('link', { name: /^Scarica: / });
  await expect(links.first()).toHaveAttribute('href', 'https://attestati.example/verifica');
  await expect(links.first()).toHaveAttribute('rel', /noopener/);

  // The wait has to begin before the click, or a quick download would be missed.
  const saved = page.waitForEvent('download');
  const file = page.getByRole('button', { name: /^Scarica: / }).first();
  const name = await file.getAttribute('aria-label');
  await file.click();
  // The label is "Scarica: " and the name without its extension. A document called X is therefore
  // saved as "X.obj".
  expect(`Scarica: ${(await saved).suggestedFilename()}`).toBe(`${name}.obj`);

  const model = page.getByRole('button', { name: /^Modello 3D: / }).first();
  // The first token was already requested to find out whether there are 3D models.
  for (const times of [2, 3]) {
    await model.click();
    await expect(page.getByRole('application', { name: 'Scrivania' })).toBeVisible();
    // A token is valid for half an hour only, so each model gets a new one.
    expect(await service.requests('forge-autodesk/get-token')).toHaveLength(times);
    await page.keyboard.press('Escape');
    // The page has to be free again before the next round clicks the model.
    await expect(page.getByRole('application')).toBeHidden();
  }
});

test('on a phone, documents begin near the top, with filters as well', async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 844 });
  await enter(page, 'anna', `${SCHOOL}?created_after=2020-01-01&sid=BG01,BG02`);
  // The URL sets three filters: one date and two shops, each with a chip of its own.
  await expect(chips(page)).toHaveCount(3);
  await expect(rows(page)).toHaveCount(20);
  // `boundingBox` measures from the top of the viewport. The first row has to begin within the
  // upper third of its 844 pixels.
  expect((await rows(page).first().boundingBox())!.y).toBeLessThan(281);
  await page.getByRole('checkbox', { name: 'Seleziona tutto' }).check();
  const upload = page.getByRole('button', { name: 'Carica un file per le righe selezionate' });
  // A ratio of 1 requires the whole button to be visible, not just a part of it.
  await expect(upload).toBeInViewport({ ratio: 1 });
});

test('beside the messages, no word is broken, and ticking a row moves none', async ({ page }) => {
  await enter(page, 'anna', `${SCHOOL}?created_after=2020-01-01&sid=BG01,BG02`);
  await expect(chips(page)).toHaveCount(3);
  await expect(rows(page)).toHaveCount(20);
  const first = rows(page).first();
  for (const width of [1100, 1180, 1260]) {
    await page.setViewportSize({ width, height: 800 });
    // Runs inside the browser, since the line breaks are known only after layout. It returns the
    // words that were broken.
    const broken = await page.getByRole('cell').evaluateAll((cells) =>
      cells.flatMap((cell) => {
        const texts = document.createTreeWalker(cell, NodeFilter.SHOW_TEXT);
        const found: string[] = [];
        for (let text = texts.nextNode(); text; text = texts.nextNode()) {
          // A word is a run of letters. Hyphens, digits and spaces end it, so "e-mail" counts as
          // "e" and "mail", and a break at the hyphen is allowed.
          for (const { index, 0: word } of text.textContent!.matchAll(/\p{L}+/gu)) {
            const range = new Range();
            range.setStart(text, index);
            range.setEnd(text, index + word.length);
            // A range within one line has one rectangle. A word that continues on the next line
            // has two or more.
            if (range.getClientRects().length > 1) {
              found.push(word);
            }
          }
        }
        return found;
      }),
    );
    expect(broken, `${width} pixels`).toEqual([]);

    const before = await first.boundingBox();
    await first.getByRole('checkbox').check();
    await expect(page.getByRole('button', { name: 'Carica un file per le righe selezionate' })).toBeVisible();
    // The upload button has appeared by now, and its arrival must not have pushed the rows down.
    expect((await first.boundingBox())!.y).toBe(before!.y);
    // Restores the state without a selection, so that the next width starts with the same layout.
    await first.getByRole('checkbox').uncheck();
  }
});

test('updates or removes the row of an edited or deleted document without reloading the list', async ({
  page,
  service,
}) => {
  await enter(page, 'anna', `${SCHOOL}?expiry_by=${day(-1)}`);
  // These locators stand for places, not for documents. Once the first document is deleted,
  // `first` finds the one that was second.
  const [first, second] = [rows(page).nth(0), rows(page).nth(1)];
  await expect(first).toContainText('scaduto', { ignoreCase: true });
  const next = await second.innerText();

  await first.getByRole('button', { name: /^Opzioni/ }).click();
  await page.getByRole('menuitem', { name: 'Modifica' }).click();
  const dialog = page.getByRole('dialog');
  // Turns year-month-day into day/month/year, the form that the field takes.
  await dialog.getByRole('textbox', { name: 'Data' }).fill(day(0).split('-').reverse().join('/'));
  await dialog.getByRole('button', { name: 'Salva' }).click();
  // The document no longer matches the filter in the URL, which ends yesterday, but its row stays
  // in place because the list isn't requested again.
  await expect(first).not.toContainText('scaduto', { ignoreCase: true });
  await page.keyboard.press('Escape');

  await first.getByRole('button', { name: /^Opzioni/ }).click();
  await page.getByRole('menuitem', { name: 'Elimina', exact: true }).click();
  await dialog.getByRole('button', { name: 'Elimina' }).click();
  // The text remembered from the second row now has to be in the first place.
  await expect.poll(() => first.innerText()).toBe(next);
  // Only requests for a page of the list count. The dialog itself checks whether the document still exists.
  const asked = await service.requests('kmxdata/certificates');
  expect(asked.filter(({ query }) => query['per_page'] === '20')).toHaveLength(1);
});
