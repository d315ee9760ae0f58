/*
 * Browser tests of the dialog that attaches a file or a link to documents. `open` goes from a
 * row's menu to the dialog by keyboard, `pick` chooses a file there, and `openedBy` records the
 * addresses of files that would otherwise open in new windows. Tests about interrupted uploads
 * start from the dashboard and move by links, so that the client keeps its state between pages.
 * Held traffic and prepared failures decide at which moment an upload is interrupted, and the
 * recorded requests show how often something was uploaded or attached.
 */
import type { Locator, Page } from '@playwright/test';

import { chooseFiles, enter, expect, hold, press, signIn, submitLogin, test } from './fixtures';

/** Path of the documents in the box "Corso antincendio", which contains files too. */
const DOCUMENTS = 'context/501/certificate-bi';
/**
 * The text is compared later with what the documents open. The capital extension also shows that
 * the check for PDFs ignores case.
 */
const SCAN = { name: 'SCAN.PDF', mimeType: 'application/pdf', buffer: Buffer.from('%PDF firmato da tutti') };

/**
 * Places count from 0, and without one the first document is used.
 */
const row = (page: Page, place = 0) => page.locator('vn-table tbody tr').nth(place);
const dialog = (page: Page) => page.getByRole('dialog', { name: 'Carica documento' });
const pick = (page: Page, file = SCAN) =>
  chooseFiles(dialog(page).getByRole('button', { name: 'Seleziona un file' }), file);
const close = (page: Page) => dialog(page).getByRole('button', { name: 'Chiudi' }).last();

async function open(page: Page, certificate: Locator): Promise<void> {
  await press(certificate.getByRole('button', { name: 'Opzioni' }));
  // The menu can be used by keyboard only once it has the focus.
  await expect(page.getByRole('menuitem').first()).toBeFocused();
  // The focus starts on the first entry, and one step down leads to the upload.
  await page.keyboard.press('ArrowDown');
  await expect(page.getByRole('menuitem', { name: 'Carica documento' })).toBeFocused();
  await page.keyboard.press('Enter');
}

/** Navigates by links from the dashboard, because a reload would lose the unsaved file. */
async function openFromDashboard(page: Page): Promise<void> {
  await page.getByRole('main').getByRole('link', { name: 'Sicurezza sul lavoro' }).click();
  await page.getByRole('main').locator('a[href$="103/certificate-bi"]').click();
  await open(page, row(page));
}

/** URLs that the client opens in new windows after `act`, one for each of `count` files. */
async function openedBy(page: Page, act: () => Promise<void>, count = 1): Promise<string[]> {
  // Replaces `window.open` in the page. The addresses are kept on `window`, where later calls of
  // `evaluate` can read them. Leaving or reloading the page would lose both, so `act` has to stay
  // on it. Each call of `openedBy` starts with an empty list.
  await page.evaluate(() => {
    const opened: string[] = ((window as { opened?: string[] }).opened = []);
    // Gives the client a document that it can write to, as in a real new window.
    const empty = document.implementation.createHTMLDocument();
    // An address is recorded when the client sends the new window to it, which may happen some
    // time after the click.
    const location = { replace: (address: string) => opened.push(address) };
    window.open = () => ({ document: empty, location }) as unknown as Window;
  });
  await act();
  const opened = () => page.evaluate(() => (window as { opened?: string[] }).opened!);
  // The addresses arrive asynchronously, so this waits until there is one for each file.
  await expect.poll(async () => (await opened()).length).toBe(count);
  return opened();
}

const bytes = async (page: Page, address: string) => (await page.request.get(address)).text();

test('uploads one file once for 20 selected documents, and each of them opens it', async ({
  page,
  service,
}) => {
  await enter(page, 'anna', DOCUMENTS);
  await page.getByRole('checkbox', { name: 'Seleziona tutto' }).check();
  await page.getByRole('button', { name: 'Carica un file per le righe selezionate' }).click();
  await expect(dialog(page)).toContainText('Documenti: 20');
  const uploads: string[] = [];
  // Listens before the file is chosen, so that no request to the storage is missed.
  page.on(
    'request',
    (request) => request.url().includes('/storage/vontrel-temp/') && uploads.push(request.url()),
  );
  await pick(page);
  await expect(dialog(page)).toContainText('Caricamento completato');
  await close(page).click();

  const files = page.locator('vn-table tbody').getByRole('button', { name: 'Scarica' });
  // `files.all()` below doesn't wait, so all 20 buttons have to be there first.
  await expect(files).toHaveCount(20);
  const opened = await openedBy(
    page,
    async () => {
      for (const file of await files.all()) {
        await file.click();
      }
    },
    20,
  );
  // Each document has an address of its own, although the next check finds the same content behind
  // all of them.
  expect(new Set(opened).size).toBe(20);
  const contents = await Promise.all(opened.map((address) => bytes(page, address)));
  // Twenty equal texts shrink to a set with one element, which has to be the content of the chosen
  // file.
  expect(new Set(contents)).toEqual(new Set([SCAN.buffer.toString()]));
  expect(uploads).toHaveLength(1);
  expect(await service.requests('kmxdata/certificates/false/file')).toHaveLength(1);
  // Only the files that are about to be replaced are looked up, by the people whose documents have them.
  const lists = await service.requests('kmxdata/certificates');
  // Lookups of files to be replaced carry `eid`. Without them, one request remains, so the list
  // was loaded once and not again after the upload.
  expect(lists.filter(({ query }) => !query['eid'])).toHaveLength(1);
});

test('attaches a link and then replaces it with a file of the box, by keyboard', async ({ page }) => {
  await enter(page, 'anna', DOCUMENTS);
  await open(page, row(page));
  await press(dialog(page).getByRole('button', { name: 'Allega un link' }));
  const link = dialog(page).getByLabel('Link');
  await link.press('Tab');
  await press(link, 'Shift+Tab');
  await page.keyboard.type('attestati');
  await page.keyboard.press('Enter');
  // A name without a dot isn't accepted as a link. The text and the focus stay, so the next keys
  // correct it instead of starting anew.
  await expect(dialog(page)).toContainText('Link non valido');
  await expect(link).toBeFocused();
  await page.keyboard.type('.example');
  await page.keyboard.press('Home');
  await page.keyboard.type('www.');
  await page.keyboard.press('Enter');
  await expect(dialog(page)).toContainText('Link salvato');
  await press(close(page));
  // The user typed neither a scheme nor a final slash. Both have been added.
  await expect(row(page).getByRole('link')).toHaveAttribute('href', 'http://www.attestati.example/');

  await open(page, row(page));
  const rules = 'Regole della prova pratica.pdf';
  // Keeps the address of the file as seen in the dialog, to compare its content with that of the
  // attached file at the end.
  const [seen] = await openedBy(page, () =>
    press(dialog(page).getByRole('button', { name: `Vedi ${rules}` })),
  );
  await press(dialog(page).getByRole('searchbox').or(dialog(page).getByRole('combobox')), 'Shift+Tab');
  // Finds "Regole della prova pratica.pdf", although the words are in another order and "reg" is
  // only the beginning of one.
  await page.keyboard.type('prova reg');
  await expect(dialog(page).locator('tbody tr')).toHaveCount(1);
  // Without `exact`, the button that begins with "Vedi" would match too, since it contains the
  // same name.
  await press(dialog(page).getByRole('button', { name: rules, exact: true }));
  await expect(dialog(page)).toContainText('Il documento è stato caricato');
  await press(close(page));
  await expect(row(page).getByRole('button', { name: 'Opzioni' })).toBeFocused();
  await expect(row(page).getByRole('link')).toHaveCount(0);
  const [opened] = await openedBy(page, () =>
    press(row(page).getByRole('button', { name: 'Scarica' }), 'Shift+Tab'),
  );
  // The contents are compared because the two addresses may differ for the same file.
  expect(await bytes(page, opened)).toBe(await bytes(page, seen));
});

test('shows errors in the upload dialog, and continues from there after a retry', async ({
  page,
  service,
}) => {
  await enter(page, 'anna', DOCUMENTS);
  await service.answer({
    path: 'doc/updateDoc',
    action: 'get',
    refuse: { error: 'Archivio chiuso' },
    times: 1,
  });
  await open(page, row(page));
  await expect(dialog(page).getByRole('alert')).toHaveText('Archivio chiuso');
  await dialog(page).getByRole('button', { name: 'Riprova' }).click();
  await expect(dialog(page).locator('tbody tr').first()).toBeVisible();

  // The type and the content are still those of a PDF, so it is the extension that leads to the
  // refusal.
  await pick(page, { ...SCAN, name: 'foto.jpg' });
  await expect(dialog(page).getByRole('alert')).toHaveText('Puoi caricare solo PDF.');

  // The client repeats failed uploads by itself. After a lost response, it finds the attached file. After a refusal, the
  // user has to retry.
  await service.answer({
    base: 'storage',
    method: 'PUT',
    path: 'vontrel-temp/*/*/*/*/*',
    drop: true,
    times: 1,
  });
  await service.answer({ path: 'kmxdata/certificates/*/file', drop: 'answer', times: 1 });
  await service.answer({ path: 'kmxdata/certificates/*/file', refuse: { error: 'Non ora' }, times: 1 });
  // This one choice of a file meets all three prepared failures, each of them once: a lost upload,
  // a lost response and a refusal. Only the refusal has to be shown to the user.
  await pick(page);
  await expect(dialog(page).getByRole('alert')).toHaveText('Non ora');
  await dialog(page).getByRole('button', { name: 'Riprova' }).click();
  await expect(dialog(page)).toContainText('Caricamento completato');
});

test('asks before closing during an upload, and attaches the file only if the user stays', async ({
  page,
  service,
}) => {
  await enter(page, 'anna');
  await openFromDashboard(page);
  // Keeps the upload unfinished for as long as the test needs to try to leave.
  const arrive = await hold(page, '**/storage/vontrel-temp/**');
  await pick(page);
  await expect(dialog(page)).toContainText('Caricamento...');
  const question = page.getByRole('alertdialog', { name: 'File non ancora allegato' });
  // Back and Escape are two ways to leave, and both have to ask the same question.
  await page.goBack();
  await question.getByRole('button', { name: 'Resta qui' }).click();
  await page.keyboard.press('Escape');
  await expect(question).toBeVisible();
  // The upload has finished, but the file is attached only after the user has answered the question.
  await arrive();
  await expect(dialog(page)).toContainText('Salvataggio in corso');
  await question.getByRole('button', { name: 'Resta qui' }).click();
  await expect(dialog(page)).toContainText('Caricamento completato');
  await close(page).click();

  const attached = () => service.requests(/^kmxdata\/certificates\/.*\/file$/);
  // Staying twice must still attach the file just once.
  expect(await attached()).toHaveLength(1);
  await open(page, row(page));
  const arriveAgain = await hold(page, '**/storage/vontrel-temp/**');
  await pick(page);
  await expect(dialog(page)).toContainText('Caricamento...');
  await page.keyboard.press('Escape');
  await expect(question).toBeVisible();
  await arriveAgain();
  await expect(dialog(page)).toContainText('Salvataggio in corso');
  // This time the user leaves, although the upload itself has finished.
  await question.getByRole('button', { name: 'Chiudi' }).click();
  await expect(page.locator('dialog')).toHaveCount(0);
  // Opening the list of files sends a request. A request to attach the file would have reached the service before it.
  await open(page, row(page));
  await expect(
    dialog(page).getByText(
      'Qui non ci sono ancora file. I file inviati con un messaggio compaiono qui automaticamente',
    ),
  ).toBeVisible();
  // The count is still 1, from the first upload, so the file that was left behind hasn't been
  // attached.
  expect(await attached()).toHaveLength(1);
});

test('attaches the file after the user signs in again if the session ended during the upload', async ({
  page,
  service,
}) => {
  await signIn(page, 'anna');
  await openFromDashboard(page);
  // The upload gets through, but the request to attach the file is answered as if the session had
  // ended.
  await service.answer({ path: 'kmxdata/certificates/*/file', status: 401, times: 1 });
  await pick(page);
  await submitLogin(page, 'anna');
  // No file is chosen again after signing in. The dialog of the same document has to continue with
  // the one it had.
  await open(page, row(page));
  await expect(dialog(page)).toContainText('Caricamento completato');
});
