/*
 * Checks the summary rows of a box page, namely its latest tasks, files, media and events, through
 * what a user sees and does. `row` finds a row by its level 3 heading, and the tests then work
 * inside that row. Refusals, failures and held responses must be set up before the step that sends
 * the request, so each `service.answer` or `hold` comes before the action that it affects. The
 * tests also cover errors, empty lists, files deleted by others and guests, and several of them
 * follow the keyboard focus.
 */
import type { Page } from '@playwright/test';

import type { Task } from '../src/contract/tasks';
import { test } from './callers';
import { button, composer, messageText } from './composing';
import { enter, expect, hold, press, reach } from './fixtures';

/** Ids of the boxes "Cucina famiglia Rossi" and "Bar della stazione", which is empty. */
const [BOX, EMPTY] = [110, 124];
/** Id of a box where Anna is a guest. */
const AS_GUEST = 15;

/**
 * Without `exact`, Playwright would accept any heading that merely contains the name, in upper or
 * lower case.
 */
const row = (page: Page, heading: string) =>
  page
    .locator('vn-summary-row')
    .filter({ has: page.getByRole('heading', { name: heading, exact: true, level: 3 }) });

test('a refused tick returns the task to the state that the service reports', async ({ page, service }) => {
  // Changes the response: the task ends in the future, but the service marks it as late.
  await page.route('**/task/taskUpdate', async (route) => {
    // The request still goes out and only the reply is rewritten. A reply without `data` passes
    // unchanged.
    const response = await route.fetch();
    const reply = await response.json();
    // With an end in 2099, "Scaduto" can't result from comparing the date with the clock. It has
    // to come from the flags in the reply.
    const late = (task: Task): Task => ({ ...task, done: '0', undone: '1', end: '2099-01-01 10:00:00' });
    await route.fulfill({ response, json: reply.data ? { ...reply, data: reply.data.map(late) } : reply });
  });
  await service.answer({
    path: 'task/taskUpdate',
    action: 'update',
    refuse: { error: 'Non ora' },
    delay: 500,
  });
  await enter(page, 'anna', `context/${BOX}`);
  const tick = row(page, 'Task').getByRole('checkbox').first();
  await expect(tick).toContainText('Scaduto');
  await press(tick);
  // The refusal takes 500 ms, which leaves time to see that the page shows the task as done before
  // the service has answered.
  await expect(tick).toContainText('Fatto');
  await expect(page.getByRole('alertdialog')).toContainText('Non ora');
  await page.keyboard.press('Escape');
  await expect(tick).toContainText('Scaduto');
  await expect(tick).not.toBeChecked();
  // The list is loaded again after the refusal, which may take longer than the test.
  await page.unrouteAll({ behavior: 'ignoreErrors' });
});

test('a failed list shows its error in place, can be retried and leaves the other lists alone', async ({
  page,
  service,
}) => {
  // Two refusals cover the first load and the first retry. The second retry then gets the real
  // list.
  await service.answer({ path: 'doc/updateDoc', times: 2, refuse: { error: 'Oggi niente documenti' } });
  await enter(page, 'anna', `context/${BOX}`);
  const files = row(page, 'Ultimi file');
  const again = files.getByRole('button', { name: 'Riprova' });
  await expect(files.getByRole('alert')).toHaveText('Oggi niente documenti');
  // A list that failed to load must not pass for an empty one.
  await expect(files).not.toContainText('Non ci sono');
  await expect(row(page, 'Ultimi media').locator('vn-latest-picture')).toHaveCount(5);
  // Measured while the error is shown, and compared at the end with the height of the loaded list,
  // so that a retry doesn't shift the page.
  const { height } = (await files.boundingBox())!;

  // Puts the focus inside the row, where the keyboard steps below begin.
  await files.getByRole('link').focus();
  // Holds the response to the retry, since the button is hidden only while the request is running.
  // Calling `refusal` lets the response through.
  const refusal = await hold(page, '**/doc/updateDoc');
  await press(again);
  await expect(again).toBeHidden();
  await refusal();
  await expect(again).toBeVisible();
  await press(again);
  await expect(files.locator('vn-latest-file')).not.toHaveCount(0);
  expect((await files.boundingBox())!.height).toBe(height);
  // The focus stays in the list when the retry button disappears.
  await page.keyboard.press('Tab');
  // One Tab after the button is gone must land on an element of this row. If the focus had been
  // lost with the button, the count would be 0.
  await expect(files.locator(':focus')).toHaveCount(1);
});

test('an empty list lets the user add the first file, and shows it without a reload', async ({ page }) => {
  await enter(page, 'anna', `context/${EMPTY}`);
  const files = row(page, 'Ultimi file');
  await expect(files).toContainText('Non ci sono ancora file');
  await files.getByRole('button', { name: 'Crea nuovo' }).click();
  // The file is handed directly to the input, so no file chooser of the system opens.
  await composer(page)
    .locator('input[type=file]')
    .setInputFiles({ name: 'Listino.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF') });
  await messageText(page).fill('Ecco il listino.');
  await composer(page).getByRole('button', { name: 'Ai gruppi' }).click();
  await button(page, 'Membri').click();
  await button(page, 'Fatto').click();
  await button(page, 'INVIA').click();
  await expect(composer(page)).toBeHidden();

  await press(files.getByRole('button', { name: 'Listino.pdf' }));
  await expect(page.locator('vn-image-display')).toContainText('Ecco il listino.');
  await page.keyboard.press('Escape');
  await reach(files.getByRole('link', { name: 'Bar della stazione' }));
});

test('removes a file that others have deleted as soon as the user opens it', async ({
  page,
  service,
  signedIn,
}) => {
  // Anna acts through the service while the page belongs to Bruno, so his list still shows the
  // file after she has deleted it.
  const anna = await signedIn('anna');
  await enter(page, 'bruno', `context/${BOX}`);
  const files = row(page, 'Ultimi file');
  const certificate = files.getByRole('button', { name: 'Certificato rovere.pdf' });
  await files.getByRole('link', { name: 'Ultimi file', exact: true }).focus();
  await reach(certificate);
  // Takes the first hit of the search. The destructuring throws if nothing is found, so the words
  // must match the message that carries the certificate.
  const [{ id: msgid }] = await anna.ask('GET', `context/${BOX}/messages?search-query=certificato+compreso`);
  // The file is deleted together with its message.
  expect(await anna.update('delete-msg', { msgid })).toEqual({});

  // The first request fails; only the second one shows that the file was deleted.
  await service.answer({ path: 'doc/updateDoc', action: 'get-single-content', status: 500, times: 1 });
  await press(certificate);
  await press(page.getByRole('dialog').getByRole('button', { name: 'Riprova' }));
  await expect(page.getByRole('dialog').getByRole('alert')).toContainText('Non è più qui');
  await page.keyboard.press('Escape');
  await expect(certificate).toHaveCount(0);
  // The focus moves to the next file.
  await expect(files.locator('.card:focus')).toContainText('Pianta casa Rossi');
});

test('guests can open items, and create some', async ({ page }) => {
  await enter(page, 'anna', `context/${AS_GUEST}`);
  const events = row(page, 'Eventi');
  await events.getByRole('link', { name: 'Eventi', exact: true }).focus();
  await press(events.getByRole('button', { name: 'Potatura' }));
  await expect(page.getByRole('dialog', { name: 'Potatura' })).toBeVisible();
  await page.keyboard.press('Escape');
  await events.getByRole('button', { name: 'Crea nuovo' }).click();
  // The dialog is only opened and then closed again, so the test adds no event to the box.
  await expect(page.getByRole('dialog').getByRole('heading', { name: 'Allega un evento' })).toBeVisible();
  await page.getByRole('dialog').getByRole('button', { name: 'Chiudi' }).first().click();
  await events.getByRole('link', { name: 'Vendemmia' }).click();
  await expect(page.getByRole('heading', { level: 1 })).toHaveText('Vendemmia');
});
