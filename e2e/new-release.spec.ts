/*
 * Opens the client, has the service switch to a new release, and checks that the user can go on
 * without losing text. Where a page or dialog can no longer be loaded, the tests look for the
 * notice or for an automatic reload, depending on whether unsent text is at stake. The last tests
 * don't release anything: their routes imitate a server that announces a newer client but goes on
 * sending the old one.
 */
import type { Page } from '@playwright/test';

import { button, composer, messageText, startWriting } from './composing';
import { dialog, enter, expect, fillDisk, test } from './fixtures';
import { cards } from './message-panel';

const NEW_VERSION = 'È uscita una nuova versione di Vontrel.';

const openGroups = (page: Page) =>
  page.getByRole('navigation').getByRole('link', { name: 'Gruppi', exact: true }).click();
const groups = (page: Page) => page.getByRole('heading', { name: 'Tutti i gruppi' });
const reload = (page: Page) => page.getByRole('button', { name: 'Ricarica la pagina' });

// All tests use `elsewhere`: its empty cache has no files of the former release, once they are gone from the server.
test.beforeEach(({ expectError }) => expectError(/status of 404/));

test('a release keeps what is being written, and the next click opens its page in the new client', async ({
  elsewhere: page,
  service,
}) => {
  await enter(page, 'anna', 'context/110');
  await startWriting(page);
  await messageText(page).fill('Ecco il piano');
  await button(page, 'Allega').click();
  await button(page, 'Nota').click();
  await composer(page).getByLabel('Aggiungi titolo').fill('Sabato');
  await composer(page).getByRole('textbox', { name: 'Nota' }).fill('Prima il noce');
  // The draft is complete before the release, so the old client writes it and the new one has to
  // restore it, with its title and note.
  await service.release();

  await composer(page).getByRole('button', { name: 'Chiudi' }).first().click();
  await openGroups(page);
  await expect(groups(page)).toBeVisible();
  await startWriting(page);
  await expect(messageText(page)).toHaveValue('Ecco il piano');
  await expect(composer(page).getByLabel('Aggiungi titolo')).toHaveValue('Sabato');
  await expect(composer(page).getByRole('textbox', { name: 'Nota' })).toContainText('Prima il noce');
});

test('signs in on a login page that was opened before a release', async ({ elsewhere: page, service }) => {
  // Loading the page before the release makes the old client handle the sign-in.
  await page.goto('public/login');
  await service.release();
  await page.getByLabel('Email').fill('anna@vontrel.example');
  await page.getByLabel('Password').fill('demo');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('heading', { name: /anna/i })).toBeVisible();
});

test('if a dialog is missing after a release, the user decides when to reload the page', async ({
  elsewhere: page,
  service,
}) => {
  // Set before the page opens, so that the old client can't load this code in advance and still
  // have it after the release.
  await page.route('**/vn-message-compose-*', (route) => route.abort());
  await enter(page, 'anna', 'context/110/group');
  await expect(groups(page)).toBeVisible();
  await service.release();

  await page
    .getByRole('button', { name: /^Persone/ })
    .first()
    .click();
  await expect(dialog(page)).toContainText(NEW_VERSION);
  await page.keyboard.press('Escape');
  await startWriting(page);
  // The dialog shows the notice here, so the keys go to whatever has the focus. The text must
  // still turn up in the message after the reload.
  await page.keyboard.type('Ecco il piano');
  await expect(dialog(page)).toContainText(NEW_VERSION);
  await reload(page).click();
  await expect(groups(page)).toBeVisible();
  await startWriting(page);
  await expect(messageText(page)).toHaveValue('Ecco il piano');
});

test('reloads no page with an unsent reply by itself', async ({ elsewhere: page, service }) => {
  await enter(page, 'anna', 'context/110');
  await cards(page).first().getByRole('button', { name: 'Rispondi' }).click();
  await page.getByPlaceholder('Rispondi...').fill('Evviva!');
  await service.release();
  await openGroups(page);
  await expect(page.getByRole('main')).toContainText(NEW_VERSION);
  // Listens before the click and awaits the click last: the browser's question holds up the click
  // until it is answered, so awaiting the click first would hang. Dismissing it means staying on
  // the page.
  const question = page.waitForEvent('dialog');
  const click = reload(page).click();
  await (await question).dismiss();
  await click;
  await expect(page.getByPlaceholder('Rispondi...')).toHaveValue('Evviva!');
});

// One reload is expected if the page can store something. With full storage none is, as a page
// couldn't remember that it has already reloaded.
for (const { storage, reloads } of [
  { storage: 'working', reloads: 1 },
  { storage: 'full', reloads: 0 },
]) {
  test(`never reloads a page endlessly if the server goes on sending the old one, with ${storage} storage`, async ({
    elsewhere: page,
  }) => {
    await page.route('**/vn-groups-app-*', (route) => route.fulfill({ status: 404 }));
    // Only a request for index.html itself gets this newer page. Opening or reloading
    // "context/110" has another URL and still gets the old one.
    await page.route('**/index.html', (route) =>
      route.fulfill({ body: '<script type="module" src="main-newer.js"></script><vn-root></vn-root>' }),
    );
    await enter(page, 'anna', 'context/110');
    if (storage === 'full') {
      // An init script takes effect from the next load on, hence the reload.
      await page.addInitScript(fillDisk);
      await page.reload();
    }
    // Counting starts after the loads above, so it covers just those that follow the click.
    let loads = 0;
    page.on('domcontentloaded', () => (loads += 1));
    await openGroups(page);
    await expect(page.getByRole('main')).toContainText(NEW_VERSION);
    expect(loads).toBe(reloads);
  });
}
