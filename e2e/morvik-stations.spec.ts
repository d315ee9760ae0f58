/*
 * Browser tests for the machine days, orders and leak tests of a workshop. The tests create
 * records through the service as a signed-in user, open the matching page and compare what it
 * shows with what was stored. The machine records built here share one `today`, so they fall on
 * the same day. For rare states, a test tells the service to drop or refuse one answer, or holds a
 * request while the data changes. Such a rule must be in place before the request reaches the
 * service, and `times: 1` lets the next attempt through.
 */
import { readFile } from 'node:fs/promises';

import { accessibilityErrors } from './barriers';
import { test } from './callers';
import { WORKSHOP, addJob, fillTime } from './deeds/morvik';
import { addTest, verifyAll } from './deeds/morvik-stations';
import { okButton, saveButton } from './deeds/steps';
import { factoryDays } from './factory-days';
import { dialog, enter, expect, hold, press } from './fixtures';
import { row, rows } from './training';

const { today } = factoryDays;
/**
 * Start and end are the same and the duration is 0, because a switch is a moment and not a span of
 * work. Running time comes from the distance between two such records: on at 08:00:00 and off at
 * 09:30:00 give 1:30:00.
 */
const at = (time: string) => ({ start_time: `${today} ${time}`, end_time: `${today} ${time}`, duration: 0 });
/** Records that a machine sends when it is switched on or off. */
const on = (time: string) => ({ ...at(time), type: 'machine', operation_id: '62' });
const off = (time: string) => ({ ...at(time), type: 'machine', operation_id: '69' });

// The set of jobs to verify is fixed by what the dialog showed at the time of the click. The test
// changes that set behind the page's back and loses an answer, then checks that the late job is
// left for a second confirmation.
test("verifies only the jobs of a machine's day that the user has seen", async ({
  page,
  service,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  await addJob(anna, WORKSHOP, '800418', on('08:00:00'));
  await addJob(anna, WORKSHOP, '800418', off('09:30:00'));
  await addJob(anna, WORKSHOP, '800421');
  await enter(page, 'anna', `context/${WORKSHOP}/morvik-machines`);
  const press15 = row(page, 'Pressa');
  await expect(press15).toContainText('OFF');
  await expect(press15).toContainText('1:30:00');
  await press(press15.getByRole('button', { name: 'Pressa' }));
  await expect(dialog(page).getByRole('heading', { name: '800421' })).toContainText('ARTICOLO: TOP-ISOLA');
  await expect(row(page, 'Reale: 1:30:00')).toBeVisible();
  expect(await accessibilityErrors(page)).toEqual([]);

  // The job opens in a second dialog above the first one.
  await row(page, 'MONTAGGIO').getByRole('button').click();
  await dialog(page).getByRole('textbox', { name: 'Barcode' }).fill('800425');
  await saveButton(page).click();
  await expect(dialog(page)).toHaveCount(1);
  await expect(dialog(page).getByRole('heading', { name: '800425' })).toBeVisible();
  await expect(dialog(page).getByRole('heading', { name: '800421' })).toHaveCount(0);

  // The text of each edit button is the id of its job. The ids are read before the next job is
  // added, so they stand for exactly what the user has seen.
  const ids = (
    await dialog(page)
      .getByRole('button', { name: /^Modifica/ })
      .allTextContents()
  ).map(Number);
  // This job is added directly through the service, so the open dialog doesn't know it yet.
  await addJob(anna, WORKSHOP, '800430');
  // A double click must not open two confirmations, which could lead to two requests.
  await verifyAll(page).dblclick();
  await expect(page.getByRole('alertdialog')).toHaveCount(1);
  // The service verifies the jobs, but its response gets lost. Only the jobs shown before may be verified.
  const verifying = { base: 'morvik', path: 'verify/all/machine/hours/*/*' };
  await service.answer({ ...verifying, drop: 'answer', times: 1 });
  await okButton(page).click();
  await expect(dialog(page).getByRole('heading', { name: '800430' })).toBeVisible();
  // Three marks belong to the two machine records and the job changed to 800425. Job 800430 has
  // appeared through the reload but must not carry a mark.
  await expect(dialog(page).getByTitle('Verificato', { exact: true })).toHaveCount(3);
  const sent = await service.requests(/verify\/all\/machine/);
  // Comparing sets accepts a repeated request, as long as each one carries the same ids. `String`
  // joins an array with commas, so a different order or an additional id would make another string
  // and fail.
  expect(new Set(sent.map(({ body }) => String(body['data'])))).toEqual(new Set([String(ids)]));

  // The second round covers 800430, which the user can see by now. After it nothing is left to
  // verify, so the button goes away.
  await verifyAll(page).click();
  await okButton(page).click();
  await expect(verifyAll(page)).toHaveCount(0);
  // The dialog stays scrolled to the top, so that its heading is visible.
  await expect(dialog(page)).toHaveJSProperty('scrollTop', 0);
  await press(dialog(page).getByText('Chiudi'));
  await expect(dialog(page)).toHaveCount(0);
  await expect(press15.getByTitle('Verificato', { exact: true })).toBeVisible();
  await expect(press15.getByRole('button', { name: 'Pressa' })).toBeFocused();
});

// Two things happen while the request is held: the same jobs are verified from outside the page,
// and a refusal is prepared. The dialog must then show both the reason of the refusal and the new
// state.
test("shows why verifying a machine's day was refused, even if another user has verified it meanwhile", async ({
  page,
  service,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  await addJob(anna, WORKSHOP, '800421');
  await enter(page, 'anna', `context/${WORKSHOP}/morvik-machines`);
  await row(page, 'Pressa').getByRole('button').click();
  // The hold must be set up before the click, or the request would get through before the data
  // changes.
  const answer = await hold(page, '**/verify/all/machine/hours/**');
  await verifyAll(page).click();
  await okButton(page).click();
  await expect(dialog(page).getByRole('status')).toHaveText('Salvataggio in corso...');
  const { data } = await anna.askMorvik(WORKSHOP, 'GET', `list/noverified/${today}`);
  const path = `verify/all/machine/hours/${anna.user.id}/${today}`;
  await anna.askMorvik(WORKSHOP, 'POST', path, { data: data.map(({ id }: { id: string }) => id) });
  // This refusal has the same path as the request just above and counts for one answer. Prepared
  // earlier, it could be used up by that request instead of the held one.
  await service.answer({ base: 'morvik', path, refuse: { error: 'Turno già chiuso' }, times: 1 });
  await answer();
  await expect(dialog(page).getByRole('alert')).toHaveText('Turno già chiuso');
  // The dialog shows the current state, which the other user has changed.
  await expect(verifyAll(page)).toHaveCount(0);
});

// A machine that was switched off without having been switched on has no valid sequence. The test
// starts with such a single record and repairs the day through the form.
test("a machine's day can be verified only after its missing record has been added", async ({
  page,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  await addJob(anna, WORKSHOP, '800418', off('09:30:00'));
  await enter(page, 'anna', `context/${WORKSHOP}/morvik-machines`);
  const wrong = 'Le operazioni non sono nella sequenza giusta.';
  await expect(row(page, 'Pressa').getByTitle(wrong)).toBeVisible();
  // A click anywhere in the row opens the machine.
  await row(page, 'Pressa').getByText('[15]').click();
  await expect(dialog(page).getByText(wrong)).toBeVisible();
  await expect(verifyAll(page)).toHaveCount(0);
  await dialog(page).getByRole('button', { name: 'Nuova' }).click();
  await dialog(page).getByRole('textbox', { name: 'Barcode' }).fill('800418');
  // 8:00 lies before the existing record of 09:30, so the pair now reads on, then off.
  await fillTime(page, 'Inizio', '8:00');
  await dialog(page).getByRole('combobox', { name: 'Operatori' }).selectOption('Youssef Amrani');
  await dialog(page).getByRole('combobox', { name: 'Operazione' }).selectOption('PRODUZIONE ON');
  await saveButton(page).click();
  await expect(verifyAll(page)).toBeVisible();
  // The search covers the whole page, so the warning must be gone from the row of the list as well
  // as from the dialog.
  await expect(page.getByText(wrong)).toHaveCount(0);
});

test('shows the progress of orders and the work done for them, and no rows of another day', async ({
  page,
  service,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  const times = { start_time: `${today} 08:00:00`, end_time: `${today} 08:02:30` };
  // 150 seconds are shown as minutes, 150 / 60 = 2,50 min, while the 45 seconds of the next job
  // stay in seconds.
  await addJob(anna, WORKSHOP, '800421', { ...times, duration: 150 });
  await addJob(anna, WORKSHOP, '800421', { ...times, end_time: `${today} 08:00:45`, duration: 45 });
  await addJob(anna, WORKSHOP, '800425');
  await enter(page, 'anna', `context/${WORKSHOP}/morvik-orders`);
  // An array makes the assertion check number and order of the rows. Three jobs give two rows,
  // because both jobs of 800421 belong to one order.
  await expect(rows(page)).toHaveText([/TOP-ISOLA/, /CASS-H140/]);
  await press(page.getByRole('button', { name: 'Articolo' }));
  await expect(rows(page)).toHaveText([/CASS-H140/, /TOP-ISOLA/]);
  await row(page, 'TOP-ISOLA').getByText('Piano cucina per isola').click();
  await expect(dialog(page).getByRole('row', { name: '45,00 sec' })).toBeVisible();
  await expect(dialog(page).getByRole('row', { name: '2,50 min' })).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(dialog(page)).toHaveCount(0);

  // The rows of the previous day disappear even if the new day fails to load.
  await service.answer({
    base: 'morvik',
    path: 'list/orders/*',
    refuse: { error: 'Server in pausa' },
    times: 1,
  });
  await page.getByRole('textbox', { name: 'Inserisci la data' }).fill('5/3/26');
  await page.keyboard.press('Enter');
  await expect(page.getByRole('alert')).toContainText('Server in pausa');
  await expect(rows(page)).toHaveCount(0);
});

test('downloads daily and monthly reports of leak tests, or shows why they were refused', async ({
  page,
  service,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  await enter(page, 'anna', `context/${WORKSHOP}/morvik-leak-test`);
  const daily = page.getByRole('button', { name: 'Giornaliero' });
  const monthly = page.getByRole('button', { name: 'Mensile' });
  await expect(page.getByRole('heading', { name: 'Dati non disponibili' })).toBeVisible();
  // Without tests on this day there is nothing to report for it, but the month may still hold
  // some, so the monthly report stays available.
  await expect(daily).toBeDisabled();
  await expect(monthly).toBeEnabled();

  await addTest(anna, 'BL-1');
  await page.getByRole('tabpanel').getByRole('button', { name: 'Cerca' }).click();
  await expect(row(page, 'BL-1')).toContainText('VASCA');
  for (const report of [daily, monthly]) {
    // The promise is created before the click and awaited after it. Waiting only after the click
    // could miss a download that starts at once.
    const saved = page.waitForEvent('download');
    await report.click();
    expect(await readFile(await (await saved).path(), 'utf8')).toContain('BL-1');
  }
  const asked = await service.requests(/report-download$/);
  // The requests come in the order of the loop: daily first, then monthly. The monthly one must
  // repeat the daily query and add nothing but its own parameter.
  const [{ query }, month] = asked;
  expect(month.query).toEqual({ ...query, monthly: 'YES' });
  // The names of the headers of both requests are put into one list, so a match in either of them
  // fails the test.
  expect(asked.flatMap(({ headers }) => Object.keys(headers))).not.toContain('authentication');

  await service.answer({
    base: 'morvik',
    path: 'list/jobs/quality-test/*/report-download',
    refuse: { error: 'Report in preparazione' },
    times: 1,
  });
  await monthly.click();
  await expect(page.locator('vn-toasts')).toContainText('Report in preparazione');
  // A refused download must leave the page as it was, with the list still in place.
  await expect(row(page, 'BL-1')).toBeVisible();
});
