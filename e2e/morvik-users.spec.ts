/*
 * Browser tests for the hours of operators: confirming missing time, allowing the synchronisation
 * and editing a day. Work is stored through the service first, then the page is driven like a user
 * would and both the screen and the recorded requests are checked. Much of it concerns timing:
 * answers are dropped, refused, delayed or held while the table is sorted, a dialog is closed or
 * the data changes elsewhere. Several tests also rewrite the list responses on their way to the
 * browser. Most expected numbers follow from the two overlapping jobs that `addWork` stores.
 */
import type { Locator, Page } from '@playwright/test';

import type { MorvikUserDay, MorvikUserHours, MorvikUsersHours } from '../src/contract/morvik';
import { accessibilityErrors } from './barriers';
import { Caller, test } from './callers';
import { WORKSHOP, addJob } from './deeds/morvik';
import { hoursOf } from './deeds/morvik-hours';
import { yesButton } from './deeds/steps';
import { factoryDays } from './factory-days';
import { dialog, enter, expect, hold, press } from './fixtures';
import { row, rows } from './training';

const { today } = factoryDays;
const USERS = `context/${WORKSHOP}/morvik-users`;
const YOUSSEF = 'Youssef Amrani';
const ELIA = 'Elia Longhi';

/**
 * Adds a job from 6:00 to 14:20 and a second one of half an hour at the same time, which together count as 8:20 hours.
 */
async function addWork(anna: Caller, user_id = '125', day = today): Promise<void> {
  const span = (from: string, to: string, duration: number) =>
    addJob(anna, WORKSHOP, '800417', {
      user_id,
      start_time: `${day} ${from}:00`,
      end_time: `${day} ${to}:00`,
      duration,
    });
  // 6:00 to 14:20 is 500 minutes, which makes 30,000 seconds. The duration is passed separately
  // from the times, so both have to be changed together.
  await span('06:00', '14:20', 30_000);
  // This half hour lies within the first job. It raises the recorded sum to 31,800 seconds, or
  // 8:50:00, but leaves the valid time at 8:20:00.
  await span('09:00', '09:30', 1800);
}

const allowed = (page: Page, name: string) => row(page, name).getByRole('switch');

// Input is first refused in the page, then by the service, and finally accepted. The number of
// requests at the end shows that the first kind didn't reach the service and that the double click
// sent one request.
test('confirms the time missing to nine hours, and refuses fewer hours than were worked', async ({
  page,
  service,
  signedIn,
}) => {
  await addWork(await signedIn('anna'));
  await enter(page, 'anna', USERS);
  await expect(row(page, YOUSSEF)).toContainText('8:50:00 registrate');
  await expect(row(page, YOUSSEF)).toContainText('8:20:00 valide');
  expect(await accessibilityErrors(page)).toEqual([]);
  await press(page.getByRole('button', { name: `Report mensile: ${YOUSSEF}` }));

  // Work exists for one day only, so this locator matches a single row. With work on a second day,
  // the checks below would be ambiguous and fail.
  const day = dialog(page).locator('tbody').getByRole('row');
  const hours = day.getByLabel(/^Ore,/);
  const problem = day.getByRole('alert');
  // 8 is less than the 8:20 worked, 13 exceeds the limit of 12, and an empty field is no time at
  // all.
  for (const [typed, error] of [
    ['8', 'Il tempo selezionato non è valido'],
    ['13', 'Inserisci al massimo 12 ore.'],
    ['', 'Il tempo selezionato non è valido'],
  ]) {
    await hours.fill(typed);
    await hours.press('Enter');
    await expect(problem).toHaveText(error);
  }
  expect(await accessibilityErrors(page)).toEqual([]);
  const path = 'verify/all/remaining/hours';
  // An empty list proves that the three inputs above were stopped in the page.
  expect(await service.requests(path)).toEqual([]);

  await service.answer({ base: 'morvik', path, refuse: { error: 'Non ora' }, times: 1 });
  await hours.fill('9');
  await hours.press('Enter');
  await expect(problem).toHaveText('Non ora');
  // After a refusal the typed value stays, so that the user can try again without typing it anew.
  await expect(hours).toHaveValue('9');

  // The delay keeps the request under way while the second click of the double click arrives. An
  // immediate answer could hide a duplicate request.
  await service.answer({ base: 'morvik', path, delay: 300, times: 1 });
  await day.getByRole('button', { name: /^Conferma/ }).dblclick();
  await expect(day).toContainText('0:40:00');
  await expect(page.getByText('Stai per convalidare questo tempo: 0:40:00').first()).toBeVisible();
  // Confirming changes the controls of the row. The focus must still be somewhere inside it, or a
  // keyboard user would lose the place.
  await expect(day.locator(':focus')).toHaveCount(1);
  const sent = await service.requests(path);
  // One request is the refused one, the other comes from the double click.
  expect(sent).toHaveLength(2);
  // The worked duration is the plain sum, 30,000 + 1,800 = 31,800. The remaining one is counted
  // from the valid time instead: 9:00:00 less 8:20:00 is 0:40:00, or 2400 seconds.
  expect(sent[1].body).toEqual({
    user_id: '25',
    month_date: today,
    validated_by: expect.any(Number),
    worked_duration: 31_800,
    required_duration: '9:00:00',
    remaining_duration: 2400,
  });
  // The confirmed hours need no question when the dialog is closed, and the list shows them.
  await page.keyboard.press('Escape');
  await expect(dialog(page)).toHaveCount(0);
  await expect(row(page, YOUSSEF)).toContainText('9:00');
});

// Four days with equal work go through four cases: a lost answer, a confirmation made elsewhere,
// work added meanwhile, and input that is left alone. They share one dialog, so handling one line
// must not disturb the others.
test("confirms hours once and only if they haven't changed meanwhile, and keeps the other input", async ({
  page,
  service,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  // Days of a month that is over, whatever day it is today.
  const days = ['05', '06', '07', '08'].map((day) => factoryDays.beforeTheMonth.slice(0, 8) + day);
  // The jobs are stored one after the other, and the lines of the dialog are later matched to the
  // days by position.
  for (const day of days) {
    await addWork(anna, '125', day);
  }
  await enter(page, 'anna', USERS);
  const day = page.getByRole('textbox', { name: 'Inserisci la data' });
  // The field expects day, month and year, so 2026-02-05 would be typed as 05/02/2026.
  await day.fill(days[0].split('-').reverse().join('/'));
  await day.press('Enter');
  await press(page.getByRole('button', { name: `Report mensile: ${YOUSSEF}` }));
  const lines = dialog(page).locator('tbody').getByRole('row');
  const [lost, elsewhere, corrected, waiting] = days.map((_, index) => lines.nth(index));
  const hours = (line: Locator) => line.getByLabel(/^Ore,/);
  // All four lines are filled before the first is sent. This way each later update of the dialog
  // has typed input that it could lose.
  for (const line of [lost, elsewhere, corrected, waiting]) {
    await hours(line).fill('9');
  }

  const path = 'verify/all/remaining/hours';
  // The service stores the hours although the page gets no answer. The line must still end up
  // confirmed, with 0:40:00 added.
  await service.answer({ base: 'morvik', path, drop: 'answer', times: 1 });
  await hours(lost).press('Enter');
  await expect(lost).toContainText('0:40:00');

  // Ten hours less the valid 8:20 are 1:40, which makes 6000 seconds.
  const others = {
    user_id: '25',
    month_date: days[1],
    validated_by: anna.user.id,
    worked_duration: 31_800,
    required_duration: '10:00',
    remaining_duration: 6000,
  };
  expect(await anna.askMorvik(WORKSHOP, 'POST', path, others)).not.toHaveProperty('error');
  // Counted after the confirmation from outside, so that any later increase can come only from the
  // page.
  const sent = (await service.requests(path)).length;
  await hours(elsewhere).press('Enter');
  await expect(elsewhere).toContainText('10:00');
  await expect(page.getByText(/ 6 .*: Le ore di lavoro sono cambiate/)).toBeVisible();

  // Ten minutes after the end of the first job overlap with nothing, so the valid time grows from
  // 8:20 to 8:30.
  const [start_time, end_time] = ['15:00:00', '15:10:00'].map((time) => `${days[2]} ${time}`);
  await addJob(anna, WORKSHOP, '800417', { start_time, end_time, duration: 600 });
  await hours(corrected).press('Enter');
  await expect(corrected).toContainText('8:30:00');
  await expect(page.getByText(/ 7 .*: Le ore di lavoro sono cambiate/)).toBeVisible();
  // The number hasn't changed, so for both outdated lines the page noticed the difference without
  // sending a confirmation.
  expect(await service.requests(path)).toHaveLength(sent);
  // The user has now seen the new time, so the same key confirms it: 9:00 less 8:30 leaves
  // 0:30:00.
  await hours(corrected).press('Enter');
  await expect(corrected).toContainText('0:30:00');

  await expect(hours(waiting)).toHaveValue('9');
  // The fourth line still holds unconfirmed input, which is why closing has to ask.
  await page.keyboard.press('Escape');
  await expect(page.getByRole('alertdialog')).toBeVisible();
});

// The page must compare hours by their value. Here every list response differs in form from the
// one before, which would look like a change by someone else if the raw data were compared.
test('hours can be confirmed and released although each response has another form', async ({
  page,
  service,
  signedIn,
}) => {
  await addWork(await signedIn('anna'));
  let responses = 0;
  // Odd responses carry a number and even ones a padded string, so 8 arrives as 8 and next time as
  // '08'.
  const twoDigits = (hours: number | string) => (responses % 2 ? Number(hours) : `${hours}`.padStart(2, '0'));
  await page.route('**/list/users/hours/**', async (route) => {
    const response = await route.fetch();
    const { data, ...reply }: { data: Partial<MorvikUserHours & MorvikUserDay>[] } = await response.json();
    // Counted after the last wait and before the rows are built, so all rows of a response get the
    // same form even if several requests overlap.
    responses += 1;
    // The counter adds a field with a new value in each response. The two hour fields are taken
    // out and put back only if they have a value, since spreading undefined adds nothing.
    const rows = data.map(({ workingDurationDetail: detail, workingDuration_hour, ...row }) => ({
      response: responses,
      ...row,
      ...(detail && { workingDurationDetail: { ...detail, hh: twoDigits(detail.hh) } }),
      ...(workingDuration_hour && { workingDuration_hour: twoDigits(workingDuration_hour) }),
    }));
    await route.fulfill({ response, json: { ...reply, data: rows } });
  });
  await enter(page, 'anna', USERS);
  await press(page.getByRole('button', { name: `Report mensile: ${YOUSSEF}` }));
  const day = dialog(page).locator('tbody').getByRole('row');
  await day.getByLabel(/^Ore,/).fill('9');
  await page.keyboard.press('Enter');
  await expect(day).toContainText('0:40:00');
  await page.keyboard.press('Escape');

  await allowed(page, YOUSSEF).click();
  await expect(page.getByText('Dati aggiornati.')).toBeVisible();
  await press(page.getByRole('button', { name: 'Consenti la sincronizzazione di tutti i dati' }));
  await press(yesButton(page));
  await expect(dialog(page)).toHaveCount(0);
  // One request comes from the single switch and one from the release of all operators. A false
  // alarm about changed data would leave one out.
  expect(await service.requests(/^gamma/)).toHaveLength(2);
});

// Escape has to work from the inside outwards: details, then month. Later it is pressed while a
// confirmation is under way, where it closes without a question but must not lose the input if the
// service refuses.
test('Escape closes the details of a day before the month, and asks before discarding typed hours', async ({
  page,
  service,
  signedIn,
}) => {
  await addWork(await signedIn('anna'));
  // At this narrow width the report button has to be reached by expanding the row of the operator
  // first.
  await page.setViewportSize({ width: 390, height: 844 });
  await enter(page, 'anna', USERS);
  await press(page.getByRole('row', { name: YOUSSEF }).getByRole('button', { expanded: false }));
  await press(page.getByRole('button', { name: `Report mensile: ${YOUSSEF}` }));
  await dialog(page).getByLabel(/^Ore,/).fill('9');
  const more = dialog(page).getByRole('button', { name: /^Dettaglio/ });
  await press(more);
  const panel = page.getByRole('dialog', { name: new RegExp(`, ${YOUSSEF}$`) });
  // Both jobs of the day are listed, although the second adds nothing to the valid time.
  await expect(rows(page).filter({ hasText: 'MONTAGGIO' })).toHaveCount(2);
  expect(await accessibilityErrors(page)).toEqual([]);
  await page.keyboard.press('Escape');
  await expect(panel).toHaveCount(0);
  await expect(more).toBeFocused();

  await page.keyboard.press('Escape');
  await page.getByRole('alertdialog').getByRole('button', { name: 'Continua a modificare' }).click();
  await expect(dialog(page).getByLabel(/^Ore,/)).toHaveValue('9');

  const path = 'verify/all/remaining/hours';
  await service.answer({ base: 'morvik', path, refuse: { error: 'Non ora' }, times: 1 });
  // The request stays open until `answer` is called, which gives Escape the time to close the
  // dialog first.
  const answer = await hold(page, `**/${path}?*`);
  await dialog(page).getByLabel(/^Ore,/).press('Enter');
  await page.keyboard.press('Escape');
  await expect(page.locator('dialog')).toHaveCount(0);
  await answer();
  // The dialog that would have shown the error is gone, so the reason has to appear as a toast.
  await expect(page.locator('vn-toasts')).toContainText('Non ora');
  await press(page.getByRole('button', { name: `Report mensile: ${YOUSSEF}` }));
  // Opening the month again brings back the hours that were refused.
  await expect(dialog(page).getByLabel(/^Ore,/)).toHaveValue('9');
});

// The switch changes at once and has to be set back when the refusal arrives. Sorting in between
// shows whether the page finds the operator again by identity and not by the former position.
test('a refused switch goes back in its own row, even if the table was sorted meanwhile', async ({
  page,
  service,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  await addWork(anna);
  await addWork(anna, '121');
  // Given before the page opens, so that the two operators start with different switches and a
  // mix-up becomes visible.
  await anna.askMorvik(WORKSHOP, 'POST', `gamma/allow-synch/users/125/${today}/${anna.user.id}`, {});
  await enter(page, 'anna', USERS);
  await expect(allowed(page, YOUSSEF)).toBeChecked();
  await expect(allowed(page, ELIA)).not.toBeChecked();

  await service.answer({
    base: 'morvik',
    path: 'gamma/dis-allow-synch/users/*/*/*',
    refuse: { error: 'Non ora' },
    times: 1,
  });
  const answer = await hold(page, '**/gamma/**');
  await allowed(page, YOUSSEF).click();
  // The request is still held here, so this state is shown ahead of any answer.
  await expect(allowed(page, YOUSSEF)).not.toBeChecked();
  await page.getByRole('button', { name: 'Operatore' }).click();
  await expect(page.getByRole('columnheader', { name: 'Operatore' })).toHaveAttribute(
    'aria-sort',
    'ascending',
  );
  await answer();
  await expect(page.locator('vn-toasts')).toContainText(`${YOUSSEF}: Non ora`);
  await expect(allowed(page, YOUSSEF)).toBeChecked();
  await expect(allowed(page, ELIA)).not.toBeChecked();

  await allowed(page, ELIA).click();
  // Reads the permission from the service and not from the screen. If the operator isn't listed
  // the result is undefined, which doesn't count as true.
  const isAllowed = async () =>
    (await hoursOf(anna)).find(({ userName }) => userName === ELIA)?.allowed_to_synch;
  // The click returns before the service has stored anything, so the value is polled.
  await expect.poll(isAllowed).toBe(true);
  await expect(allowed(page, ELIA)).toBeChecked();
});

// After a refusal the list can't tell the state either, because the permission is null there. Null
// must not pass for "not allowed", which is just what the user wanted to reach.
test('taking back a permission is no success if it was refused and the list has no answer', async ({
  page,
  service,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  await addWork(anna);
  await anna.askMorvik(WORKSHOP, 'POST', `gamma/allow-synch/users/125/${today}/${anna.user.id}`, {});
  await enter(page, 'anna', USERS);
  await expect(allowed(page, YOUSSEF)).toBeChecked();
  // Set up after the page has loaded, so the first list still has the real value and the switch
  // starts as checked.
  await page.route('**/list/users/hours/*', async (route) => {
    const response = await route.fetch();
    const reply: MorvikUsersHours = await response.json();
    const data = reply.data!.map((user) => ({ ...user, allowed_to_synch: null }));
    await route.fulfill({ response, json: { ...reply, data } });
  });
  const path = 'gamma/dis-allow-synch/users/*/*/*';
  await service.answer({ base: 'morvik', path, refuse: { error: 'Non ora' }, times: 1 });
  await allowed(page, YOUSSEF).click();
  await expect(page.locator('vn-toasts')).toContainText(`${YOUSSEF}: Non ora`);
});

test('allows the synchronisation of all operators at once after a confirmation', async ({
  page,
  service,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  await addWork(anna);
  await addWork(anna, '121');
  await enter(page, 'anna', USERS);
  await press(page.getByRole('button', { name: 'Consenti la sincronizzazione di tutti i dati' }));
  const path = 'gamma/all-allow-user-hour-synch/*/*';
  await service.answer({ base: 'morvik', path, refuse: { error: 'Non ora' }, times: 1 });
  // A handle points to this very element, unlike a locator, which would also find a new table. It
  // shows at the end whether the table was kept or replaced.
  const table = await page.getByRole('table').elementHandle();
  await press(yesButton(page));
  await expect(dialog(page).getByRole('alert')).toHaveText('Non ora');
  // The dialog stays open after the refusal, so the same button serves for the second attempt.
  await press(yesButton(page));
  await expect(dialog(page)).toHaveCount(0);
  await expect(allowed(page, YOUSSEF)).toBeChecked();
  await expect(allowed(page, ELIA)).toBeChecked();
  expect(await table!.evaluate((element) => element.isConnected)).toBe(true);
});

// Saving is checked against a change made elsewhere while the dialog was open. The page must show
// the conflict first, and then send the values of this user together with a field it has no input
// for.
test("editing a day's hours can be cancelled, and keeps fields that the client doesn't know", async ({
  page,
  service,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  await addWork(anna);
  // The operator's short id followed by the day without dashes: 2026-03-05 gives 2520260305.
  const id = `25${today.replaceAll('-', '')}`;
  await page.route('**/list/users/hours/*', async (route) => {
    const response = await route.fetch();
    const reply: MorvikUsersHours = await response.json();
    const data = reply.data!.map(({ workingDurationDetail, ...user }) => ({
      ...user,
      workingDurationDetail: { turno: 2, ...workingDurationDetail },
    }));
    await route.fulfill({ response, json: { ...reply, data } });
  });
  await enter(page, 'anna', USERS);
  const edit = () => press(page.getByRole('button', { name: `Modifica: ${YOUSSEF}` }));
  // A locator is resolved anew on each use, so this one also works after the dialog was closed and
  // opened again.
  const barcode = dialog(page).getByLabel('Barcode');
  await edit();
  await barcode.fill('800418');
  await press(dialog(page).getByRole('button', { name: 'Annulla' }));
  await expect(dialog(page)).toHaveCount(0);
  await expect(row(page, YOUSSEF)).not.toContainText('800418');

  await edit();
  await barcode.fill('800418');
  // Another user changes the same hours meanwhile.
  const others = { barcode: '800419', hh: '7', mm: '15', deleted_user: '0', deleted_user_id: id };
  await anna.askMorvik(WORKSHOP, 'POST', 'user-working-hours/25', others);
  // The hours are left at the 8 from the first load, while the service has 7:15 by now. Saving
  // must give 8:30, not a mixture such as 7:30.
  await dialog(page).getByLabel('Minuti').fill('30');
  await dialog(page).getByLabel('Stato').selectOption('RIMOSSO');
  await press(dialog(page).getByRole('button', { name: 'Salva' }));
  // Both have changed the barcode and the time, of which this user has typed only the minutes.
  await expect(dialog(page).locator('vn-changed-values h3')).toHaveText(['Barcode', 'Ore', 'Minuti']);
  // Pressing the button again after the conflict was shown means that the user's own values are to
  // be kept.
  await press(dialog(page).getByRole('button', { name: 'Salva' }));
  await expect(dialog(page)).toHaveCount(0);
  await expect(row(page, YOUSSEF)).toContainText('RIMOSSO');
  await expect(row(page, YOUSSEF)).toContainText('8:30');
  // The first entry is the change made from outside through the same path, so the one from the
  // page is the second.
  const [, { body }] = await service.requests('user-working-hours/25');
  expect(body).toEqual({
    turno: 2,
    barcode: '800418',
    hh: '8',
    mm: '30',
    deleted_user: '1',
    deleted_user_id: id,
  });
});
