/*
 * Drives the dialog for a single job and compares the outcome with what the service has stored.
 * The tests usually create a job through a signed-in caller, open the list, edit in the dialog and
 * read the jobs of the day back through the same caller. Several of them change the data or make a
 * request fail while the dialog is open, to see which input survives. `saved` marks the point from
 * which the stored data can be read.
 */
import type { Page } from '@playwright/test';

import type { MorvikExtraEntry } from '../src/contract/morvik';
import { accessibilityErrors } from './barriers';
import { test } from './callers';
import { WORKSHOP, addJob, barcode, chooseDay, editJob, fillJob, fillTime, jobsOn } from './deeds/morvik';
import { saveButton, yesButton } from './deeds/steps';
import { factoryDays } from './factory-days';
import { dialog, enter, expect, follow, hold, press, reach } from './fixtures';
import { row, rows } from './training';

const JOBS = `context/${WORKSHOP}/morvik-jobs`;

/**
 * Both helpers search inside the dialog, so controls with the same label in the list behind it
 * aren't matched.
 */
const field = (page: Page, name: string) => dialog(page).getByLabel(name);
const choice = (page: Page, name: string) => dialog(page).getByRole('combobox', { name });

async function openDay(page: Page, day: string): Promise<void> {
  // An init script runs before the page's own scripts, so the day is already stored when the list
  // loads. The function is executed in the browser, where the outer `day` doesn't exist, hence the
  // argument. It stays registered for later loads of the same page.
  await page.addInitScript((day) => localStorage.setItem('morvikFilterDate', day), day);
  await page.goto(JOBS);
}

/**
 * Waits for the toast as well as for the dialog to close, so callers can read the stored jobs
 * straight afterwards. It fails if the dialog stays open, for example because of an alert.
 */
async function saved(page: Page): Promise<void> {
  await saveButton(page).click();
  await expect(page.locator('vn-toasts')).toContainText('Dati aggiornati.');
  await expect(dialog(page)).toHaveCount(0);
}

test('editing a night shift changes only the edited field, also when the clocks change', async ({
  page,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  await enter(page, 'anna');
  // From 22:00:12 to 06:00:47 it is 8 hours and 35 seconds, which makes 28 835 seconds. One hour
  // less gives 25 235, one hour more 32 435.
  for (const [day, next, duration] of [
    ['2026-03-05', '2026-03-06', 28_835],
    // The nights on which the clocks change: these shifts are one hour shorter or longer.
    ['2026-03-28', '2026-03-29', 25_235],
    ['2025-10-25', '2025-10-26', 32_435],
  ] as const) {
    // The odd seconds would reveal a save that rebuilds the untouched times from hours and minutes
    // alone.
    const times = { start_time: `${day} 22:00:12`, end_time: `${next} 06:00:47` };
    await addJob(anna, WORKSHOP, 'Notte', { ...times, duration });
    await openDay(page, day);
    await editJob(page, 'Notte');
    await barcode(page).fill('800417');
    const [{ id }] = await jobsOn(anna, WORKSHOP, day);
    // Plays the part of a change made elsewhere while the dialog is open. Its station 11 must
    // survive the save, because the user edited just the barcode in the dialog.
    const meanwhile = {
      ...times,
      duration,
      order_key: 'Notte',
      station_id: '11',
      user_id: '125',
      operation_id: '26',
    };
    await anna.askMorvik(WORKSHOP, 'POST', `job/${id}`, { data: { ...meanwhile, checked: 0 }, extra: [] });
    await saved(page);
    expect(await jobsOn(anna, WORKSHOP, day)).toMatchObject([
      { ...times, duration, order_key: '800417', station_id: '11', type: 'user' },
    ]);
  }

  // The loop ends on the night of 2025-10-25, so the list still shows that job, now with the
  // barcode as its order.
  await editJob(page, '800417');
  await fillTime(page, 'Fine', '5:00', '2025-10-26');
  // By the clock, 22:00:12 to 5:00:00 is 6:59:48, or 25 188 seconds. The additional hour of that
  // night makes it 28 788.
  await expect(field(page, 'Durata')).toHaveValue('28788');
  // This end lies before the start at 22:00:12. Saving must show an alert and keep the dialog
  // open, so that the end can be corrected.
  await fillTime(page, 'Fine', '21:00', '2025-10-25');
  await saveButton(page).click();
  await expect(dialog(page).getByRole('alert')).toBeVisible();
  await fillTime(page, 'Fine', '5:00', '2025-10-26');
  await saved(page);
  // The newly entered end is stored with zero seconds, while the untouched start keeps its 12.
  expect(await jobsOn(anna, WORKSHOP, '2025-10-25')).toMatchObject([
    { start_time: '2025-10-25 22:00:12', end_time: '2025-10-26 05:00:00', duration: 28_788 },
  ]);
});

test('asks which times are right if the job would end before it starts, and shows durations as hours', async ({
  page,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  const day = factoryDays.today;
  const times = { start_time: `${day} 08:00:00`, end_time: `${day} 10:00:00`, duration: 7200 };
  await addJob(anna, WORKSHOP, 'Turno', times);
  await enter(page, 'anna', JOBS);
  await editJob(page, 'Turno');
  await fillTime(page, 'Inizio', '8:40');
  const [{ id, station_id, user_id, operation_id }] = await jobsOn(anna, WORKSHOP, day);
  const work = { order_key: 'Turno', station_id, user_id, operation_id, checked: 0 };
  // Elsewhere the end moves to 8:30, while the dialog holds an unsaved start of 8:40. Combining
  // the two would give a job from 8:40 to 8:30, so the save has to ask instead of merging.
  const meanwhile = { ...work, ...times, end_time: `${day} 08:30:00`, duration: 1200 };
  await anna.askMorvik(WORKSHOP, 'POST', `job/${id}`, { data: meanwhile, extra: [] });

  await saveButton(page).click();
  await expect(dialog(page).getByRole('alert')).toContainText('anche altrove');
  const versions = page.locator('vn-changed-values section');
  // The stored value comes first in each section, then the one from the dialog. The 1200 seconds
  // written elsewhere appear as 0:20:00, and 8:40 to 10:00 as 1:20:00.
  await expect(versions).toHaveText([/Inizio.*8:00.*8:40/, /Fine.*8:30.*10:00/, /Durata.*0:20:00.*1:20:00/]);
  // Saving again after the warning, without further changes, stores the dialog's values: 80
  // minutes are 4800 seconds.
  await saved(page);
  expect(await jobsOn(anna, WORKSHOP, day)).toMatchObject([
    { start_time: `${day} 08:40:00`, end_time: `${day} 10:00:00`, duration: 4800 },
  ]);
});

test('saves the number 0 and "No", and cancelling the deletion of a job keeps the input', async ({
  page,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  // `Object.entries` turns the numeric keys into strings, so the ids are sent as '1', '2' and so
  // on.
  const extra = Object.entries({ 1: 10, 2: 1, 3: 'Da rivedere', 6: 8, 7: 2 }).map(([id, value]) => ({
    id,
    value,
  }));
  await addJob(anna, WORKSHOP, 'Conteggio', { operation_id: '66', extra });
  await page.setViewportSize({ width: 390, height: 844 });
  await enter(page, 'anna', JOBS);
  await press(row(page, 'Conteggio').getByRole('button', { name: /^Modifica/ }));
  // Typed keys go to the focused element, so the field must be reached first. The later check for
  // '0' also means that typing replaces the old number instead of adding a digit to it.
  await reach(field(page, 'Quantità pezzi buoni'));
  await page.keyboard.type('0');
  await choice(page, 'Controllo qualità').selectOption('No');
  await field(page, 'Commento').fill('');
  expect(await accessibilityErrors(page)).toEqual([]);

  await press(dialog(page).getByRole('button', { name: 'Elimina' }));
  await expect(dialog(page).getByRole('heading', { name: 'Vuoi eliminare questa attività?' })).toBeVisible();
  // With the focus on "No", the Enter below declines the deletion. The focus must then return to
  // the button that asked for it, with the typed 0 still in its field.
  await expect(dialog(page).getByRole('button', { name: 'No' })).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(field(page, 'Quantità pezzi buoni')).toHaveValue('0');
  await expect(dialog(page).getByRole('button', { name: 'Elimina' })).toBeFocused();
  // Escape doesn't throw the unsaved input away but leads to a question, which is answered here by
  // going on with the editing.
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'Continua a modificare' }).click();
  await saved(page);
  const [{ id }] = await jobsOn(anna, WORKSHOP, factoryDays.today);
  const entries: MorvikExtraEntry[] = await anna.askMorvik(WORKSHOP, 'GET', `extrainfo/${id}`);
  // Entries 2 and 6 must be stored as 0 rather than left out, whereas entry 3, the emptied
  // comment, is gone. Entry 7 wasn't typed: its change from 2 to 10 fits entry 1 minus entry 6,
  // first 10 - 8, then 10 - 0.
  expect(Object.fromEntries(entries.map(({ id, value }) => [id, value]))).toEqual({
    1: 10,
    2: 0,
    6: 0,
    7: 10,
  });

  await editJob(page, 'Conteggio');
  await dialog(page).getByRole('button', { name: 'Elimina' }).click();
  await yesButton(page).click();
  await expect(rows(page)).toHaveCount(0);
  expect(await jobsOn(anna, WORKSHOP, factoryDays.today)).toEqual([]);
});

test('adds the classes of a sorting job that has none yet', async ({ page, signedIn }) => {
  const anna = await signedIn('anna');
  // No extra entries are given, so saving has to create them instead of updating existing ones.
  await addJob(anna, WORKSHOP, 'Cernita', { operation_id: '67' });
  await enter(page, 'anna', JOBS);
  await editJob(page, 'Cernita');
  await field(page, 'Barcode della classe').fill('K1');
  await field(page, 'Classe A').fill('3');
  await saved(page);
  const [{ id }] = await jobsOn(anna, WORKSHOP, factoryDays.today);
  // The exact list means that fields left empty add no entries. The typed '3' is stored as a
  // number, the barcode as a string.
  expect(await anna.askMorvik(WORKSHOP, 'GET', `extrainfo/${id}`)).toEqual([
    { id: '4', value: 'K1' },
    { id: '8', value: 3 },
  ]);
});

test("keeps a job's input if the list of operators fails or the session ends", async ({
  page,
  service,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  await addJob(anna, WORKSHOP, 'Montaggio');
  await enter(page, 'anna', JOBS);
  // The refusal applies to one request, so the retry further down gets the real list.
  await service.answer({ base: 'morvik', path: 'list/users', refuse: { error: 'Elenco chiuso' }, times: 1 });
  await editJob(page, 'Montaggio');
  await expect(dialog(page).getByRole('alert')).toHaveText('Elenco chiuso');
  // Even without the list, the select must hold the job's operator with id and name; otherwise a
  // save could lose him.
  await expect(choice(page, 'Operatori')).toHaveValue('125');
  await expect(choice(page, 'Operatori').locator(':checked')).toHaveText('Youssef Amrani');
  // Typed before the retry, to show that loading the list again doesn't reset the form.
  await barcode(page).fill('800417');
  await dialog(page).getByRole('button', { name: 'Riprova' }).click();
  await choice(page, 'Operatori').selectOption('Sara Bonetti');
  await expect(barcode(page)).toHaveValue('800417');

  // One request for messages is answered with 401, after which the login form filled in below is
  // expected.
  await service.answer({ path: 'context/*/messages', status: 401, times: 1 });
  await anna.write(WORKSHOP, 'Ecco');
  await page.getByLabel(/email/i).fill('anna@vontrel.example');
  await page.getByLabel(/password/i).fill('demo');
  await chooseDay(page, factoryDays.today);
  // Enter goes to the focused element, so the focus must still be in the password field after the
  // day has been chosen.
  await page.keyboard.press('Enter');
  await editJob(page, 'Montaggio');
  // Both unsaved inputs, the barcode and the operator, are back after the new login and can be
  // saved as if nothing had happened.
  await expect(barcode(page)).toHaveValue('800417');
  await expect(choice(page, 'Operatori').locator(':checked')).toHaveText('Sara Bonetti');
  await saved(page);
  expect(await jobsOn(anna, WORKSHOP, factoryDays.today)).toMatchObject([
    { order_key: '800417', user_id: '122' },
  ]);
});

test('creates a second job with the same data, even if the response to the first one was lost', async ({
  page,
  service,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  await addJob(anna, WORKSHOP, '800417');
  await enter(page, 'anna', JOBS);
  // Used for both attempts, so that they enter the same data. Waiting for the focus makes sure
  // that the dialog is ready before it is filled.
  const createJob = async () => {
    await page.getByRole('button', { name: 'Nuova attività' }).click();
    await expect(dialog(page).getByRole('textbox', { name: 'Inizio' })).toBeFocused();
    await barcode(page).fill('800417');
    await fillJob(page);
    await saveButton(page).click();
  };
  await service.answer({ base: 'morvik', path: 'alpha-job', drop: 'answer', times: 1 });
  // The request that checks whether the job was created fails as well.
  const failing = { base: 'morvik', path: 'list/user/*', status: 500, times: 1 };
  // The failure is set up when the creation is sent, so that an earlier request for the list can't
  // use it up. The request then continues unchanged, and `times: 1` keeps the handler away from
  // the second attempt.
  await page.route('**/alpha-job?*', async (route) => (await service.answer(failing), route.continue()), {
    times: 1,
  });
  await createJob();
  await expect(dialog(page).getByRole('alert')).toBeVisible();
  await dialog(page).getByRole('button', { name: 'Chiudi' }).last().click();
  // Discards the input of the failed attempt, so that the second one starts in a new dialog.
  await page.getByRole('button', { name: 'Scarta le modifiche' }).click();
  await expect(dialog(page)).toHaveCount(0);

  await createJob();
  await expect(page.locator('vn-toasts')).toContainText('Attività creata.');
  // The second job is a new one, although it looks like the first.
  await expect(rows(page)).toHaveCount(2);
  const stored = await jobsOn(anna, WORKSHOP, factoryDays.today);
  expect(stored.map(({ duration, type }) => [duration, type])).toEqual([
    [3600, 'user'],
    [3600, 'user'],
  ]);
});

test('creates a job with an operation new to that day, and saves changes made while it is created', async ({
  page,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  await addJob(anna, WORKSHOP, '800421', { operation_id: '20' });
  await enter(page, 'anna', JOBS);
  await page.getByRole('button', { name: 'Nuova attività' }).click();
  // Waits until the operations have been loaded, before the form is filled.
  await expect(choice(page, 'Operazione').getByRole('option').nth(1)).toHaveText('TAGLIO');
  await barcode(page).fill('800417');
  await fillJob(page);
  const [year, month, date] = factoryDays.beforeTheMonth.split('-');
  const start = dialog(page).getByRole('textbox', { name: 'Inizio' });
  // The date is typed without its year. Leaving the field must complete it, and the pattern checks
  // that the result ends with the year of `beforeTheMonth`.
  await start.fill(`${date}/${month}`);
  await start.blur();
  await expect(start).toHaveValue(new RegExp(`${year}$`));
  await fillTime(page, 'Inizio', '8:00');
  // Holds the creation until `answer()` is called, so the barcode changes from 800417 to 800418
  // while the request is under way. The dialog then stays open, and the next save must update the
  // new job: the list ends with two jobs, none of them 800417.
  const answer = await hold(page, '**/alpha-job?*');
  await saveButton(page).click();
  await barcode(page).fill('800418');
  await answer();
  await expect(dialog(page)).toContainText('Attività creata.');
  await saved(page);
  expect(await jobsOn(anna, WORKSHOP, factoryDays.today)).toMatchObject([
    { order_key: '800421' },
    { order_key: '800418', operation_name: 'MONTAGGIO' },
  ]);
});

test("adds a missing record from a machine's day or a pair, prefilled with what is known", async ({
  page,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  // Start and end are the same because such a record marks a moment, not a span; its duration is
  // 0.
  const at = (time: string) => ({
    start_time: `${factoryDays.today} ${time}`,
    end_time: `${factoryDays.today} ${time}`,
  });
  const moment = { ...at('08:00:12'), duration: 0 };
  await addJob(anna, WORKSHOP, '800417', { ...moment, operation_id: '62', type: 'machine' });
  await addJob(anna, WORKSHOP, '800418', { ...moment, operation_id: '7020' });
  // Locators are evaluated when they are used, so they can be defined before a dialog exists.
  // While a job is open above the day, `first()` is the day and `last()` the job; with one dialog,
  // both are the same.
  const [day, job] = [dialog(page).first(), dialog(page).last()];

  await enter(page, 'anna', `context/${WORKSHOP}/morvik-machines`);
  await press(page.getByRole('button', { name: 'Pressa' }));
  // Another window has chosen another day meanwhile. The new record must still belong to the day of the open dialog.
  await page.evaluate((day) => (localStorage['morvikFilterDate'] = day), factoryDays.sunday);
  await press(day.getByRole('button', { name: 'Nuova' }));
  await expect(job.getByRole('textbox', { name: 'Inizio' })).toBeFocused();
  await barcode(page).fill('800417');
  await expect(choice(page, 'Stazione').locator(':checked')).toHaveText('Pressa');
  await choice(page, 'Operatori').selectOption('Sara Bonetti');
  await choice(page, 'Operazione').selectOption('PRODUZIONE OFF');
  await job.getByRole('textbox', { name: 'Ora', exact: true }).fill('10:00');
  await press(saveButton(page));
  await expect(dialog(page)).toHaveCount(1);
  const off = row(page, 'PRODUZIONE OFF').getByRole('button', { name: /^Modifica/ });
  await press(off);
  await fillTime(page, 'Inizio', '11:00');
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'Scarta le modifiche' }).click();
  await expect(dialog(page)).toHaveCount(1);
  // The focus is back on the button that opened the job, so the Enter below opens it again.
  await expect(off).toBeFocused();
  await page.keyboard.press('Enter');
  await press(job.getByRole('button', { name: 'Elimina' }));
  await press(yesButton(page));
  await expect(off).toHaveCount(0);
  // The focused button has disappeared together with its row. The focus must land somewhere else
  // in the day's dialog instead of being lost.
  await expect(day.locator(':focus')).toHaveCount(1);

  await follow(page, `context/${WORKSHOP}/morvik-users-hours`);
  await page.getByRole('button', { name: /^Nuova/ }).click();
  // The record of 800418 from the setup has no counterpart yet, so the new one takes over its
  // barcode and operator.
  await expect(barcode(page)).toHaveValue('800418');
  await expect(choice(page, 'Operatori').locator(':checked')).toHaveText('Youssef Amrani');
  await expect(field(page, 'Durata')).toBeDisabled();
  await choice(page, 'Operazione').selectOption('ASSEMBLAGGIO OFF');
  await fillTime(page, 'Inizio', '9:00');
  await saveButton(page).click();
  await expect(page.getByRole('button', { name: /^Valida/ })).toBeVisible();
  // The end isn't entered, yet it must equal the start, since `at` gives the same time for both.
  expect((await jobsOn(anna, WORKSHOP, factoryDays.today)).at(-1)).toMatchObject({
    ...at('09:00:00'),
    type: 'user',
    duration: 0,
    order_key: '800418',
  });
});
