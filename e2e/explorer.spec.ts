/*
 * Drives the navigation dialog through the browser: moving down and up its levels, searching,
 * paging, refreshing, and going on when the service refuses. Small locator functions build on one
 * another, so that the tests name rows and the open box by what users read. Where a refusal or a
 * delay matters, a test arranges it first and clicks afterwards, since the request would otherwise
 * be gone already. Some tests also send requests as Anna outside the page, to change records
 * behind its back or to look up an id.
 */
import { Page } from '@playwright/test';

import { test } from './callers';
import { enter, expect, hold, press } from './fixtures';

const explorer = (page: Page) => page.getByRole('dialog', { name: 'Navigazione' });
/**
 * Locators are evaluated anew at each use, so the same call finds the rows of whichever box is
 * open by then.
 */
const rows = (page: Page) => explorer(page).getByRole('region').getByRole('listitem');
/**
 * The name matches as a part of the heading, so "Commesse" would also find "Commesse e
 * preventivi". After a renaming, ask for the longer name.
 */
const box = (page: Page, name: string) => explorer(page).getByRole('heading', { name, level: 2 });

test('navigates by keyboard: down, up, to a preview and to a context found by searching', async ({
  page,
}) => {
  await enter(page, 'anna');
  const opener = page.getByRole('button', { name: 'Navigazione' });
  await press(opener);
  // The order matters: each name is found among the rows of the box opened before it.
  for (const name of ['Ferri Arredi', 'Commesse', 'Cucina famiglia Rossi', 'Rilievi e misure']) {
    await press(rows(page).getByRole('button', { name }));
    await expect(box(page, name)).toBeVisible();
    // Opening a box removes the row that was pressed, so focus has to move to the new region. The
    // keyboard steps below continue from there.
    await expect(explorer(page).getByRole('region', { name })).toBeFocused();
  }

  await press(explorer(page).getByRole('button', { name: 'Go UP' }), 'Shift+Tab');
  await expect(box(page, 'Cucina famiglia Rossi')).toBeVisible();
  await press(explorer(page).getByRole('button', { name: 'Anteprima' }), 'Shift+Tab');
  await expect(explorer(page).getByText('La signora Rossi ha scelto')).toBeVisible();
  // Jumps up past "Commesse". The preview isn't pressed again, so the message below also proves
  // that it stays open when the box changes.
  await press(explorer(page).getByRole('button', { name: 'Ferri Arredi' }));
  await expect(box(page, 'Ferri Arredi')).toBeVisible();
  await expect(explorer(page).getByText('Oggi in mensa lasagne')).toBeVisible();

  await press(explorer(page).getByRole('combobox', { name: 'Cerca' }), 'Shift+Tab');
  // Typed into whatever has the focus, so this relies on the search field having kept it after the
  // key press above.
  await page.keyboard.type('misure');
  await page.keyboard.press('Enter');
  await press(rows(page).getByRole('button', { name: 'Rilievi e misure' }));
  await press(explorer(page).getByRole('link', { name: 'Visita' }), 'Shift+Tab');
  await expect(page).toHaveURL(/context\/150$/);
  await expect(explorer(page)).toBeHidden();
  await expect(opener).toBeFocused();
});

test('the search above all Oxels says that it finds no contexts', async ({ page, service }) => {
  await enter(page, 'anna');
  await page.getByRole('button', { name: 'Navigazione' }).click();
  await explorer(page).getByRole('combobox', { name: 'Cerca Oxel' }).fill('antincendio');
  await page.keyboard.press('Enter');
  await expect(explorer(page)).toContainText('apri prima il suo Oxel');
  // Other actions use the same path; a body with per_page asks for a list. The last two such
  // requests are the one for browsing and the one for the search, which must not carry the mark
  // "explore".
  const lists = (await service.requests('place/update')).filter(({ body }) => 'per_page' in body);
  // The service may ignore the text of a request that says it is for browsing.
  expect(lists.map(({ body: { open_search, from } }) => [open_search, from]).slice(-2)).toEqual([
    ['', 'explore'],
    ['antincendio', undefined],
  ]);
});

test('a failed page keeps the rows before it, and retrying skips none', async ({ page, service }) => {
  await enter(page, 'anna', 'context/101');
  await expect(page.getByRole('heading', { name: 'Commesse', level: 1 })).toBeVisible();
  await page.getByRole('button', { name: 'Navigazione' }).click();
  await expect(rows(page)).toHaveCount(10);
  // Set after the first ten rows have arrived, so that these aren't refused. The two refusals meet
  // "Mostra Altri" and the first retry; the second retry succeeds and brings the count from 10 to
  // 16.
  await service.answer({ path: 'context', refuse: { error: 'Torniamo tra poco' }, times: 2 });
  await explorer(page).getByRole('button', { name: 'Mostra Altri' }).click();
  const retry = explorer(page).getByRole('button', { name: 'Riprova' });
  await retry.click();
  await expect(explorer(page).getByRole('alert')).toHaveText('Torniamo tra poco');
  await expect(rows(page)).toHaveCount(10);
  await retry.click();
  await expect(rows(page)).toHaveCount(16);
  await expect(explorer(page).getByRole('alert')).toBeHidden();
  // The count alone would accept a page that was loaded twice. Sixteen different texts show that
  // no row is repeated.
  expect(new Set(await rows(page).allTextContents()).size).toBe(16);
});

test('the first Oxel and the first context can be created even if the service refuses to list any', async ({
  page,
  service,
}) => {
  await enter(page, 'anna');
  const refuse = { error: 'Non hai ancora niente' };
  // Refuses the contexts but not yet the Oxels, which come from place/update. "Ferri Arredi" can
  // therefore still be opened.
  await service.answer({ path: 'context', refuse });
  await page.getByRole('button', { name: 'Navigazione' }).click();
  await rows(page).getByRole('button', { name: 'Ferri Arredi' }).click();
  await expect(explorer(page).getByRole('alert')).toHaveText(refuse.error);
  await expect(explorer(page).getByRole('button', { name: 'Crea nuovo Contesto' })).toBeVisible();

  await service.answer({ path: 'place/update', action: 'list', refuse });
  await explorer(page).getByRole('button', { name: 'Il mio Vontrel' }).click();
  await expect(explorer(page).getByRole('alert')).toHaveText(refuse.error);
  await explorer(page).getByRole('button', { name: 'Crea un Oxel' }).click();
  await expect(page.getByRole('dialog', { name: 'Crea un nuovo Oxel' })).toBeVisible();
});

test('each opening shows the known boxes at once, and then what colleagues have changed since', async ({
  page,
  service,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  // Goes straight to the service, so the open page has to ask again before it can show the new
  // name.
  const rename = (id: number, name: string) =>
    anna.ask('PUT', `context/update/${id}`, { action: 'update', objid: id, name, sesscheck: anna.user.id });
  await enter(page, 'anna', 'context/101');
  const opener = page.getByRole('button', { name: 'Navigazione' });
  await opener.click();
  await explorer(page).getByRole('button', { name: 'Mostra Altri' }).click();
  await expect(rows(page)).toHaveCount(16);
  await rows(page).last().scrollIntoViewIfNeeded();
  const names = await rows(page).allInnerTexts();
  await page.keyboard.press('Escape');

  // One context is deleted and one created, so the total stays 16. A refresh that brought just the
  // first ten rows would fail, while the changed names prove that there was a refresh at all.
  await rename(101, 'Commesse e preventivi');
  await rename(115, 'Hotel Miralago');
  await anna.ask('DELETE', 'context/delete/110');
  const context = { name: 'Bar Centrale', parentid: 101, action: 'create', sesscheck: anna.user.id };
  await anna.ask('POST', 'context/create', context);

  // Holds the response back, so that the rows compared next can only be those known from the
  // previous opening.
  const answer = await hold(page, '**/context?*');
  await opener.click();
  await expect(rows(page)).toHaveText(names);
  // The last row keeps its name through all the changes, so this locator still finds it after the
  // refresh. Replacing the rows must neither take its focus nor scroll it out of view.
  const focused = rows(page).getByRole('button', { name: names.at(-1) });
  await focused.focus();
  await answer();
  await expect(rows(page).getByText('Hotel Miralago')).toBeVisible();
  await expect(rows(page)).toHaveCount(16);
  await expect(rows(page)).toContainText(['Bar Centrale']);
  await expect(rows(page).getByText('Cucina famiglia Rossi')).toHaveCount(0);
  await expect(focused).toBeFocused();
  await expect(focused).toBeInViewport();
  await rename(115, 'Hotel Belvedere');
  // Imitates a return to the window. The dialog stays open, so this refresh isn't caused by
  // opening it.
  await page.evaluate(() => dispatchEvent(new Event('focus')));
  await expect(rows(page).getByText('Hotel Belvedere')).toBeVisible();
  // The open box has the same name everywhere.
  await expect(box(page, 'Commesse e preventivi')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Commesse e preventivi');
  await expect(page.getByRole('navigation', { name: 'Percorso' })).toContainText('Commesse e preventivi');
  await expect(page).toHaveTitle(/Commesse e preventivi/);

  // With both requests refused, the error must appear beside the 16 known rows instead of
  // replacing them, and going up must still work.
  await service.answer({ path: 'context', refuse: { error: 'Torniamo tra poco' } });
  await service.answer({ action: 'get-objroot', refuse: { error: 'Torniamo tra poco' } });
  await opener.click();
  await expect(explorer(page).getByRole('alert')).toHaveText('Torniamo tra poco');
  await expect(rows(page)).toHaveCount(16);
  await explorer(page).getByRole('button', { name: 'Go UP' }).click();
  await expect(box(page, 'Ferri Arredi')).toBeVisible();
});

test('messages read in the preview are marked as read', async ({ page, service, signedIn }) => {
  const anna = await signedIn('anna');
  const [{ id }] = await anna.ask('GET', 'context/1/messages?search-query=lasagne');
  // Opens a box that doesn't show this message beside it, which would mark it as read.
  await enter(page, 'anna', 'context/211');
  await page.getByRole('button', { name: 'Navigazione' }).click();
  await explorer(page).getByRole('button', { name: 'Il mio Vontrel' }).click();
  await rows(page).getByRole('button', { name: 'Ferri Arredi' }).click();
  await explorer(page).getByRole('button', { name: 'Anteprima' }).click();
  await explorer(page).getByText('Oggi in mensa lasagne').hover();
  // The wheel acts where the mouse is, hence the hovering before it.
  await page.mouse.wheel(0, 600);
  const seen = async () => (await service.requests('message/view/ids')).map(({ body }) => body);
  // Polled, because the request may follow the scrolling later. Searching the JSON text finds the
  // id wherever it stands in the bodies.
  await expect.poll(async () => JSON.stringify(await seen())).toContain(id);
});
