/*
 * Tests how pairs of start and end records become jobs. `addPair` and `addOn` prepare records
 * through a signed-in caller, the page validates the pairs, and `jobsFromPairs` reads which jobs
 * came out of that. The difficult cases are those where the page and the stored data diverge: an
 * answer is late, refused or lost, or a record is deleted while the page still shows it. A pair
 * must then lead to at most one job, and the message must reach the user wherever he is.
 */
import type { Page } from '@playwright/test';

import type { MorvikOnOffDay } from '../src/contract/morvik';
import { accessibilityErrors } from './barriers';
import { Caller, test } from './callers';
import { WORKSHOP, barcode, fillTime, jobsOn } from './deeds/morvik';
import { addOn, addPair, validate } from './deeds/morvik-pairs';
import { yesButton } from './deeds/steps';
import { factoryDays } from './factory-days';
import { breakConnection, dialog, enter, expect, follow, hold, press, showTab } from './fixtures';
import { row } from './training';

const PAIRS = `context/${WORKSHOP}/morvik-users-hours`;

/** The jobs that were created from pairs. */
const jobsFromPairs = async (anna: Caller) =>
  (await jobsOn(anna, WORKSHOP, factoryDays.today)).filter(({ operation_id }) => operation_id === '72');

/**
 * The exact match keeps longer texts that contain this word from counting as validated.
 */
const isValidated = (page: Page, times: string) => row(page, times).getByText('Verificato', { exact: true });

test('shows a toast if validating a pair fails after the user has chosen another operator', async ({
  page,
  service,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  await addPair(anna, '6:05', '6:45', '800417');
  await addPair(anna, '7:05', '7:45', '800418', { user_id: '126' });
  await enter(page, 'anna', PAIRS);
  const first = validate(page, '06:05 - 06:45');
  const second = validate(page, '07:05 - 07:45');
  await expect(first).toBeVisible();
  expect(await accessibilityErrors(page)).toEqual([]);

  const operator = page.getByRole('combobox', { name: 'Operatore' });
  await operator.selectOption('Youssef Amrani');
  await expect(second).toHaveCount(0);
  await service.answer({ base: 'morvik', path: 'alpha-job', refuse: { error: 'Non ora' }, times: 1 });
  // Keeps the refusal back until another operator has been selected and the row of the first pair
  // is gone.
  const answer = await hold(page, '**/alpha-job?*');
  await press(first);
  await expect(first).toBeDisabled();
  await operator.selectOption('Gloria Pesenti');
  await expect(first).toHaveCount(0);
  // A running validation disables the button of its own row, but not that of another pair.
  await expect(second).toBeEnabled();
  await answer();
  // The row that could show the error is no longer displayed, so the toast has to name the times
  // and the operator itself.
  await expect(page.locator('vn-toasts')).toContainText('06:05 - 06:45, Youssef Amrani: Non ora');
  await expect(row(page, '07:05 - 07:45').getByRole('alert')).toHaveCount(0);

  // The focus stays in the row when the button disappears.
  await press(second);
  await expect(isValidated(page, '07:05 - 07:45')).toBeVisible();
  await expect(row(page, '07:05 - 07:45').locator(':focus')).toHaveCount(1);

  const [on] = await jobsOn(anna, WORKSHOP, factoryDays.today);
  // Removes one record of the first pair without the page knowing, so it goes on showing a pair
  // that no longer exists.
  await anna.askMorvik(WORKSHOP, 'DELETE', `job/${on.id}`);
  await operator.selectOption('Tutti gli operatori');
  // Holds the look-up of the pairs that follows the click, so the user has left the tab before the
  // change is noticed. The message must still appear.
  const lookUp = await hold(page, '**/per-machine?*');
  await first.click();
  await showTab(page, 'Ordini');
  await expect(first).toHaveCount(0);
  await lookUp();
  await expect(page.locator('vn-toasts')).toContainText('Queste registrazioni sono cambiate');
  // The first pair was refused once and had changed the second time, so the second pair alone has
  // become a job.
  expect((await jobsFromPairs(anna)).map(({ order_key }) => order_key)).toEqual(['800418']);
});

test('a pair that lacks one of its records or its operation is shown, but makes no job', async ({
  page,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  for (const hour of [6, 7, 8, 9]) {
    await addPair(anna, `${hour}:05`, `${hour}:45`, `80041${hour}`);
  }
  // Fetches the real answer and alters it on the way to the page. The first three pairs lose one
  // part each, the start, the end or the operation; the fourth stays whole.
  await page.route('**/per-machine?*', async (route) => {
    const response = await route.fetch();
    const day: MorvikOnOffDay = await response.json();
    const [first, second, third] = day.items![0].data!;
    delete first.on;
    delete second.off;
    delete third.onOff;
    await route.fulfill({ response, json: day });
  });
  await enter(page, 'anna', PAIRS);
  await expect(validate(page, '09:05 - 09:45')).toBeVisible();
  // The pair without its start is still listed, by its end at 06:45.
  await expect(row(page, '06:45')).toBeVisible();
  await expect(page.getByRole('button', { name: /^Valida/ })).toHaveCount(1);
});

test("corrects and validates a pair in an operator's dialog, once even if the response is lost", async ({
  page,
  service,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  await addPair(anna, '6:05', '6:45', '800417');
  await enter(page, 'anna', `context/${WORKSHOP}/morvik-users`);
  await press(page.getByRole('button', { name: /, Youssef Amrani$/ }));
  await expect(validate(page, '06:05 - 06:45')).toBeVisible();
  expect(await accessibilityErrors(page)).toEqual([]);

  await showTab(page, 'Dati originali');
  await row(page, 'ASSEMBLAGGIO OFF')
    .getByRole('button', { name: /^Modifica/ })
    .click();
  // The job opens above the operator's dialog, so it is the last one. Its own save button is used,
  // and the dialog below must remain.
  const job = dialog(page).last();
  await fillTime(page, 'Inizio', '6:35');
  await job.getByRole('button', { name: 'Salva' }).click();
  await expect(dialog(page)).toHaveCount(1);
  await expect(row(page, 'ASSEMBLAGGIO OFF')).toContainText('06:35');

  await showTab(page, 'Dati calcolati');
  // Loses the answer to the creation. The page must find out by itself that the job exists,
  // instead of creating it again or reporting an error.
  await service.answer({ base: 'morvik', path: 'alpha-job', drop: 'answer', times: 1 });
  await validate(page, '06:05 - 06:35').click();
  await expect(isValidated(page, '06:05 - 06:35')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(dialog(page)).toHaveCount(0);
  await follow(page, PAIRS);
  await expect(isValidated(page, '06:05 - 06:35')).toBeVisible();
  // 6:05 to the corrected 6:35 is 30 minutes, or 1800 seconds. The single element also proves that
  // no second job was made.
  expect((await jobsFromPairs(anna)).map(({ duration }) => duration)).toEqual([1800]);
});

test("a pair doesn't ask to try again once the page shows that it was validated despite the lost response", async ({
  page,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  await addPair(anna, '6:05', '6:45', '800417');
  await addPair(anna, '7:05', '7:45', '800418', { user_id: '126' });
  await enter(page, 'anna', PAIRS);
  const alert = row(page, '06:05 - 06:45').getByRole('alert');
  // The break is limited to POST requests for this path, so other requests still work.
  const reconnect = await breakConnection(page, /alpha-job/, { method: 'POST' });
  await validate(page, '06:05 - 06:45').click();
  await expect(alert).toContainText('Riprova per verificarlo');
  await reconnect();
  // Validating another pair reloads the page.
  await validate(page, '07:05 - 07:45').click();
  // The reloaded data shows the first pair as validated, so its request to try again has become
  // pointless and must disappear.
  await expect(isValidated(page, '06:05 - 06:45')).toBeVisible();
  await expect(alert).toHaveCount(0);
});

test('shows all operators again when the last record of the selected one is deleted', async ({
  page,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  await addPair(anna, '6:05', '6:45', '800417');
  // Adds a start without an end, so the second operator has one incomplete pair and a single
  // record to delete.
  await addOn(anna, '7:05', '800418', { user_id: '126' });
  await enter(page, 'anna', PAIRS);
  const operator = page.getByRole('combobox', { name: 'Operatore' });
  const [youssef, gloria] = ['Youssef Amrani', 'Gloria Pesenti'].map((name) =>
    page.getByRole('heading', { name }),
  );
  await expect(youssef).toBeVisible();
  const headings = page.getByRole('table').getByRole('heading');
  // Given a list, the assertion checks the number and the order of the headings, not just their
  // texts.
  await expect(headings).toContainText(['Youssef', 'Gloria']);
  // Two clicks change the sorting twice and leave the operators in reverse order.
  await page.getByRole('button', { name: 'Id', exact: true }).dblclick();
  await expect(headings).toContainText(['Gloria', 'Youssef']);
  await operator.selectOption('Gloria Pesenti');
  await expect(youssef).toBeHidden();
  await expect(page.getByText('1 elemento trovato')).toBeVisible();

  // A new record is prefilled with the data of the incomplete pair.
  await press(page.getByRole('button', { name: /^Nuova/ }));
  await expect(barcode(page)).toHaveValue('800418');
  for (const [name, choice] of [
    ['Stazione', 'Pressa'],
    ['Operatori', 'Gloria Pesenti'],
  ]) {
    await expect(dialog(page).getByRole('combobox', { name }).locator('option:checked')).toHaveText(choice);
  }
  await page.keyboard.press('Escape');
  await expect(dialog(page)).toHaveCount(0);

  // Only the selected operator's record is listed at this point, so there is one button to delete.
  await press(page.getByRole('button', { name: /^Elimina/ }));
  await press(yesButton(page));
  await expect(youssef).toBeVisible();
  await expect(gloria).toBeHidden();
  // After the deletion the selected operator has no records left. The selection must fall back to
  // all operators instead of leaving an empty table.
  await expect(operator).toHaveValue('all');
});
