/*
 * Exercises the list of jobs with its tabs, filters, paging, switches and synchronisation panel.
 * `open` chooses a day and then goes to the list; the tests act on what it shows and compare that
 * with the requests the service has recorded. Order in time matters in several of them: `hold`
 * keeps an answer back until the user has done something else, and prepared failures must be in
 * place before the action that meets them.
 */
import type { Page } from '@playwright/test';

import { test } from './callers';
import { chooseDay } from './deeds/morvik';
import { factoryDays } from './factory-days';
import { dialog, enter, expect, follow, hold, press, reach, showTab } from './fixtures';
import { rows } from './training';

/** Path of the jobs in the box "Produzione". */
const JOBS = 'context/102/morvik-jobs';
const { busy, ordinary, sunday } = factoryDays;

/**
 * Matches the start of the label, whatever follows it. The name becomes part of a pattern
 * unescaped, so special characters in it would change the meaning.
 */
const filter = (page: Page, name: string) => page.getByRole('combobox', { name: new RegExp(`^${name}`) });
/** Switches of the jobs that the user can verify. */
const switches = (page: Page) => rows(page).getByRole('switch').and(page.locator(':enabled'));
const all = (page: Page) => page.getByRole('checkbox', { name: /^(Verifica tutte|Tutte) le attività/ });
/**
 * Returns the promise of the assertion, so callers must await it.
 */
const pageIs = (page: Page, text: string) =>
  expect(page.locator('vn-pager')).toContainText(`Pagina ${text} `);

/**
 * The day is chosen on another page before the jobs are opened, so the first list requested is
 * already the one of `day`. The paging test relies on this, as it compares the requested paths
 * exactly.
 */
async function open(page: Page, day: string): Promise<void> {
  await enter(page, 'anna', 'context/102/users');
  await chooseDay(page, day);
  await follow(page, JOBS);
}

test('switches tabs by arrow keys and Back, and keeps the focus on the tab', async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 844 });
  await open(page, ordinary);
  // Matches a tab while it is selected, so checking the focus or visibility of this locator checks
  // the selection too.
  const tab = (name: string) => page.getByRole('tab', { name, exact: true, selected: true });
  await reach(tab('Lavori'));
  // "Lavori" is the first tab, the one to which Home returns below, so the left arrow wraps round
  // to the other end.
  await page.keyboard.press('ArrowLeft');
  await expect(tab('Qualità')).toBeFocused();
  // A ratio of 1 means that the tab must be scrolled into view completely, which matters at a
  // width of 390 pixels.
  await expect(tab('Qualità')).toBeInViewport({ ratio: 1 });
  await expect(page).toHaveURL(/morvik-leak-test$/);
  await page.keyboard.press('Home');
  await expect(rows(page)).toHaveCount(30);
  await expect(tab('Lavori')).toBeFocused();
  await page.goBack();
  await expect(tab('Qualità')).toBeVisible();
  await expect(page).toHaveURL(/morvik-leak-test$/);
});

test('on a phone, the jobs come before their filters', async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 844 });
  await open(page, ordinary);
  await expect(rows(page)).toHaveCount(30);
  // The first job has to begin in the upper third of the screen, which is 844 pixels high.
  expect((await rows(page).first().boundingBox())!.y).toBeLessThan(275);
  const filters = page.getByRole('button', { name: 'Filtri' });
  await expect(filter(page, 'Stato')).toBeHidden();
  await press(filters);
  await reach(filter(page, 'Stato'));
  await filter(page, 'Stato').selectOption('Lavoro macchina');
  // The focus is in the filter after the selection, and the button comes before it, so it is
  // reached backwards.
  await press(filters, 'Shift+Tab');
  await expect(filter(page, 'Stato')).toBeHidden();
  await expect(rows(page).first()).toContainText('PRODUZIONE');
});

test("sends the session only to the service, the app's token only to Morvik, and the key to neither", async ({
  page,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  const { key } = await anna.morvikSettings();
  const { extra_apps } = await anna.ask('POST', 'place/update', { action: 'get-this', objid: 102 });
  const { token } = extra_apps.find(({ fid }: { fid: string }) => fid === '17');
  const sent = { morvik: '', others: '' };
  // Registered before `open`, so the requests from the first page load on are recorded too.
  // Address, headers and body are all kept, as a secret could be in any of them. The path tells
  // the two destinations apart.
  page.on('request', (request) => {
    const isMorvik = new URL(request.url()).pathname.startsWith('/morvik/');
    const parts = [request.url(), JSON.stringify(request.headers()), request.postData()];
    sent[isMorvik ? 'morvik' : 'others'] += parts.join('\n');
  });
  await open(page, ordinary);
  await filter(page, 'Stato').selectOption('Non verificato');
  await switches(page).first().click();
  await expect(page.getByText('Dati aggiornati.')).toBeVisible();
  for (const name of ['Ore operatori', 'Operatori', 'Stazioni', 'Ordini', 'Qualità']) {
    await showTab(page, name);
    await expect(rows(page).first()).toBeVisible();
  }
  // The wait begins before the click, because a download that had already started would be missed.
  const saved = page.waitForEvent('download');
  await page.getByRole('button', { name: 'Mensile' }).click();
  await saved;
  await follow(page, 'context/102/users');
  await expect(page.getByRole('tab', { name: 'Qualità' })).toHaveCount(0);

  const session = await page.evaluate(() => localStorage['authToken']);
  const secretsIn = (text: string) => [session, token, key].map((secret) => text.includes(secret));
  // The flags stand for session, token and key. The expected `true` values prove that requests
  // were recorded for both destinations; checking absences alone would also pass with empty texts.
  expect([secretsIn(sent.morvik), secretsIn(sent.others)]).toEqual([
    [false, true, false],
    [true, false, false],
  ]);
});

test('pages through jobs, whether the server or the client splits them into pages, without empty pages', async ({
  page,
  service,
}) => {
  const asked = async () =>
    (await service.requests(/^list\/(all|user|noverified)\//)).map(({ path }) => path);
  await open(page, busy);
  await pageIs(page, '1/67');
  await page.getByRole('button', { name: '3', exact: true }).click();
  await pageIs(page, '3/67');
  // This list is loaded completely, and paged by the client.
  await filter(page, 'Stato').selectOption('Lavoro operatore');
  // The open page is kept although the new list is shorter: page 3 of 67 becomes page 3 of 65.
  await pageIs(page, '3/65');
  await page.getByRole('button', { name: 'Pagina successiva' }).click();
  await pageIs(page, '4/65');
  await page.getByRole('combobox', { name: 'Elementi per pagina' }).selectOption('100');
  // 65 pages of 30 hold 1921 to 1950 jobs, hence 20 pages of 100. Changing the size leads back to
  // page 1.
  await pageIs(page, '1/20');
  await page.getByRole('button', { name: 'Ultima pagina' }).click();
  await pageIs(page, '20/20');
  // The list of all jobs was requested twice, for pages 1 and 3. The operators' list was requested
  // once, although its page and page size changed several times.
  expect(await asked()).toEqual([...[1, 2].map(() => `list/all/${busy}/pagination`), `list/user/${busy}`]);

  await filter(page, 'Operazione').selectOption('CONTEGGIO PEZZI');
  // Choosing an operation sets the other filter back to all.
  await expect(filter(page, 'Stato')).toHaveValue('all');
  await pageIs(page, '1/3');
  await expect(rows(page).first()).toContainText('CONTEGGIO PEZZI');
});

test('clears the rows when another filter is chosen, and failed lists can be retried', async ({
  page,
  service,
}) => {
  await open(page, ordinary);
  await expect(rows(page)).toHaveCount(30);
  // Keeps the machines' list waiting while another filter is chosen. Its late answer must not
  // replace the rows of the operators' list, which is why their texts are compared before and
  // after.
  const answer = await hold(page, `**/list/machine/${ordinary}?*`);
  await filter(page, 'Stato').selectOption('Lavoro macchina');
  await expect(rows(page)).toHaveCount(0);
  await filter(page, 'Stato').selectOption('Lavoro operatore');
  await expect(rows(page).first()).toContainText('Barcode');
  const shown = await rows(page).allInnerTexts();
  await answer();
  expect(await rows(page).allInnerTexts()).toEqual(shown);

  // Prepares two different failures for the next day to be loaded, a status 500 and a refusal with
  // its own text. Each applies once, so the retry succeeds.
  await service.answer({ base: 'morvik', path: `list/user/${sunday}`, status: 500, times: 1 });
  await service.answer({ base: 'morvik', path: 'list/operations', refuse: { error: 'Chiuso' }, times: 1 });
  const day = page.getByRole('textbox', { name: 'Inserisci la data' });
  await day.fill(sunday.split('-').reverse().join('/'));
  await day.press('Enter');
  await expect(page.getByRole('alert').filter({ hasText: 'non andata a buon fine' })).toBeVisible();
  await expect(rows(page)).toHaveCount(0);
  // Both requests have failed, but there is only one error. Its button repeats both.
  await press(page.getByRole('button', { name: 'Riprova' }));
  await expect(page.getByRole('heading', { name: 'Dati non disponibili' })).toBeVisible();
  await expect(page.getByText('Chiuso')).toHaveCount(0);
});

test("a job's switch ends in the state chosen last, and goes back if the server refuses", async ({
  page,
  service,
}) => {
  // The states sent for one job, in the order of the requests. Other methods on the same path are
  // left out.
  const sent = async (id: string) =>
    (await service.requests(`job/${id}`))
      .filter(({ method }) => method === 'POST')
      .map(({ body }) => (body['data'] as { checked: string }).checked);
  await open(page, ordinary);
  await filter(page, 'Stato').selectOption('Non verificato');
  const [first, second] = [switches(page).first(), switches(page).nth(1)];
  // A switch carries the id of its job as its value, which the route and the recorded requests are
  // matched by.
  const [id, other] = [await first.inputValue(), await second.inputValue()];
  const answer = await hold(page, `**/job/${id}?*`);
  await first.click();
  await second.click();
  await expect(first).toBeChecked();
  // The second job is sent while the first one is still held, so jobs don't wait for each other.
  await expect.poll(() => sent(other)).toEqual(['1']);
  // The switch is changed three times during the request.
  await first.click();
  await first.click();
  await first.click();
  await answer();
  // The switch went on, then off, on and off again. The three clicks during the request lead to
  // one more request with the last state, so '1' and '0' are sent instead of four values.
  await expect.poll(() => sent(id)).toEqual(['1', '0']);
  await expect(first).not.toBeChecked();

  // Without `times`, the refusal isn't limited to one request. The switch must return to off, the
  // state before the key was pressed.
  await service.answer({
    base: 'morvik',
    path: `job/${id}`,
    method: 'POST',
    refuse: { error: 'Macchina ferma' },
  });
  await reach(first);
  await page.keyboard.press('Space');
  await expect(page.getByText('Macchina ferma')).toBeVisible();
  await expect(first).not.toBeChecked();
});

test('verifies all jobs of an operation at once, and shows the error if that is refused', async ({
  page,
  service,
}) => {
  await open(page, ordinary);
  await filter(page, 'Operazione').selectOption('PRODUZIONE ON');
  await expect(rows(page).first()).toContainText('PRODUZIONE ON');
  // For this operation the checkbox for all jobs isn't offered.
  await expect(all(page)).toHaveCount(0);
  await filter(page, 'Operazione').selectOption('TAGLIO');
  await expect(all(page)).toHaveAccessibleName(
    "Tutte le attività degli operatori per l'operazione TAGLIO sono verificate",
  );
  // Refuses the first confirmation: the dialog stays open with the error, and after "No" the
  // checkbox must still be unticked. The second confirmation below goes through.
  await service.answer({ base: 'morvik', path: 'update/all/*/*/*', refuse: { error: 'Non ora' }, times: 1 });
  await reach(all(page));
  await page.keyboard.press('Space');
  await expect(dialog(page)).toContainText("per l'operazione TAGLIO nel giorno selezionato verranno segnate");
  await press(dialog(page).getByRole('button', { name: 'Sì' }));
  await expect(dialog(page).getByRole('alert')).toHaveText('Non ora');
  await press(dialog(page).getByRole('button', { name: 'No' }), 'Shift+Tab');
  await expect(all(page)).not.toBeChecked();

  await all(page).click();
  await press(dialog(page).getByRole('button', { name: 'Sì' }));
  await expect(dialog(page)).toHaveCount(0);
  await expect(all(page)).toBeChecked();
  await expect(page.getByText('Salvato: TAGLIO, ')).toBeVisible();
  await expect(rows(page).getByRole('switch', { checked: false })).toHaveCount(0);
  // Taking back one verification unticks the checkbox for all.
  await switches(page).first().click();
  await expect(all(page)).not.toBeChecked();
});

test('checks the produced pieces only for the jobs on the open page', async ({ page, service }) => {
  const checks = async () => (await service.requests(/^extrainfo/)).length;
  // With a delay of one second, the checks of the first page are still running when the last page
  // is opened.
  await service.answer({ base: 'morvik', path: 'extrainfo/*', delay: 1000 });
  await open(page, busy);
  await filter(page, 'Operazione').selectOption('CONTEGGIO PEZZI');
  await expect(rows(page).first()).toContainText('CONTEGGIO PEZZI');
  await expect(rows(page)).toHaveCount(30);
  // Opens another page before the checks of the first one have all been requested.
  await page.getByRole('button', { name: 'Ultima pagina' }).click();
  const warning = page.getByRole('img', { name: 'Controlla i pezzi prodotti' });
  await expect(warning.first()).toBeVisible();
  // The first page alone has 30 jobs. Fewer than 30 requests for both pages together mean that
  // outstanding checks of the page left behind were dropped.
  expect(await checks()).toBeLessThan(30);
  await rows(page)
    .filter({ has: warning })
    .first()
    .getByRole('button', { name: /^Informazioni/ })
    .click();
  await expect(dialog(page)).toContainText('Nr. totale di pezzi');
});

test('requests a synchronisation, and shows when it is done', async ({ page, service }) => {
  // Refuses the first request and lets the second pass, so the same button is pressed twice.
  await service.answer({
    base: 'morvik',
    path: 'manual-synch/synch-view',
    method: 'POST',
    refuse: { error: 'Gestionale occupato' },
    times: 1,
  });
  await open(page, ordinary);
  await press(page.getByRole('button', { name: 'Gamma Sync' }));
  const panel = page.getByRole('dialog', { name: 'Gamma Sync' });
  await press(panel.getByRole('button', { name: 'Sincronizza Vista' }));
  await expect(panel.getByRole('alert')).toHaveText('Gestionale occupato');
  await press(panel.getByRole('button', { name: 'Sincronizza Vista' }));
  await expect(panel).toContainText('Ultima richiesta di sincronizzazione il:');
  // The result shows up after a refresh at an unknown time. Each round refreshes and waits up to
  // half a second, and `toPass` repeats both steps until the text is there.
  await expect(async () => {
    await panel.getByRole('button', { name: 'Aggiorna' }).click();
    await expect(panel).toContainText('Sincronizzato il:', { timeout: 500 });
  }).toPass();
  await press(panel.getByRole('button', { name: 'Chiudi' }));
  await expect(panel).toHaveCount(0);
});
