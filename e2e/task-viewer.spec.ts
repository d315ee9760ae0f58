/*
 * Tests the viewer that shows a single task of a box and lets people edit or complete it. Most
 * tests first add their own task through a Caller, which talks to the service directly, and then
 * open it from its card. The service can be told to delay or refuse answers, and its recorded
 * requests show what the viewer has sent. The test for readers uses an existing task instead and
 * opens it by its address.
 */
import type { Page } from '@playwright/test';

import { Caller, test } from './callers';
import { enter, expect } from './fixtures';

/** Id of the box "Cucina famiglia Rossi". */
const BOX = 110;

/**
 * The given fields come last, so they can add dates or replace the defaults. Without them, the
 * task has neither a start nor a deadline.
 */
const addTask = (caller: Caller, title: string, fields = {}) =>
  caller.write(BOX, 'Da fare', 'task', { type: 'tasks', content: 'task', title, text: 'Noce', ...fields });

const card = (page: Page, title: string) => page.locator('vn-attachment-task', { hasText: title });
const viewer = (page: Page) => page.locator('vn-image-display');
const button = (page: Page, name: string) => viewer(page).getByRole('button', { name, exact: true });
/**
 * The group is needed because the start and the deadline both have a field whose label begins with
 * "Ora".
 */
const field = (page: Page, group: string, name: RegExp) =>
  viewer(page).getByRole('group', { name: group }).getByLabel(name);

async function open(page: Page, title: string): Promise<void> {
  await card(page, title).getByRole('button', { name: 'Mostra di più' }).click();
  await expect(viewer(page).getByRole('heading', { name: title, exact: true })).toBeVisible();
}

test('adds a deadline to a task without dates, and saves once on a double click', async ({
  page,
  service,
  signedIn,
}) => {
  await addTask(await signedIn('anna'), 'Fresare le ante');
  await enter(page, 'anna', `context/${BOX}`);
  await open(page, 'Fresare le ante');
  await expect(viewer(page).getByText('Noce')).toBeVisible();
  await expect(viewer(page).locator('vn-message')).toContainText('Da fare');
  await expect(viewer(page).getByText(/Inizia il|Scadenza/)).toHaveCount(0);

  await button(page, 'Modifica').click();
  // Nothing has been changed yet, so there is nothing to save.
  await expect(button(page, 'Salva')).toBeDisabled();
  // The error about the incomplete date appears when the field loses the focus. It must not move the button being
  // clicked.
  await field(page, 'Scadenza', /Scadenza/).fill('3/2/2035');
  // The field loses the focus when the mouse button goes down, 100 ms before it comes up. Pressing
  // only 4 pixels below the upper edge makes the click miss if the error pushes the button down in
  // between.
  await button(page, 'Annulla').click({ delay: 100, position: { x: 20, y: 4 } });
  // Cancelling has to return the focus to this button, otherwise Enter below wouldn't open the
  // form again.
  await expect(button(page, 'Modifica')).toBeFocused();
  await page.keyboard.press('Enter');
  await viewer(page).getByLabel('Nome Attività').fill('Fresare i cassetti');
  await button(page, 'Salva').click();
  await expect(viewer(page).getByText('Questo campo è obbligatorio!')).toBeVisible();
  await field(page, 'Scadenza', /Scadenza/).fill('3/2/2035');
  // Moves the focus away from the date, so that the form checks it. A date without a time is
  // incomplete, and the time field has to say so.
  await viewer(page).getByLabel('Nome Attività').focus();
  await expect(field(page, 'Scadenza', /^Ora/)).toHaveAccessibleDescription('Obbligatorio');
  await field(page, 'Scadenza', /^Ora/).fill('18');
  // Keeps the first save pending for 300 ms, so that the second click arrives while it is still
  // under way.
  await service.answer({ path: 'task/taskUpdate', action: 'update', delay: 300 });
  await button(page, 'Salva').dblclick();

  await expect(page.getByText('Salvato: Fresare i cassetti')).toBeVisible();
  await expect(viewer(page)).toHaveCount(0);
  await expect(card(page, 'Fresare i cassetti')).toContainText('03 feb 2035, 18:00');
  await expect(card(page, 'Fresare i cassetti')).not.toContainText('Inizia il');
  const asked = await service.requests(/taskUpdate/);
  // Requests with other actions use the same path, so only the updates are counted.
  expect(asked.filter(({ body: { action } }) => action === 'update')).toHaveLength(1);
});

test('the deadline of a late task can be moved, but not before its start, and a refusal keeps the input', async ({
  page,
  service,
  signedIn,
}) => {
  // In UTC. The form shows local time, which is one hour ahead in January, so the start appears as
  // 14:30.
  const times = { start: '2026-01-15T13:30:00.000Z', end: '2026-01-15T14:30:00.000Z' };
  await addTask(await signedIn('anna'), 'Forare i fianchi', times);
  await enter(page, 'anna', `context/${BOX}`);
  await open(page, 'Forare i fianchi');
  await button(page, 'Modifica').click();
  await expect(field(page, 'Inizio', /^Ora/)).toHaveValue('14:30');
  const end = field(page, 'Scadenza', /Scadenza/);
  await end.fill('14/1/2026');
  await end.blur();
  await expect(viewer(page).getByRole('alert')).toHaveText('La data di fine è precedente a quella di inizio');
  await end.fill('15/1/2026');
  // The same moment as the start: 14:30 local time is 13:30 UTC. An equal deadline is accepted,
  // only an earlier one isn't.
  await field(page, 'Scadenza', /^Ora/).fill('14:30');
  // Refuses only the first attempt, so that saving the same input again succeeds.
  await service.answer({ path: 'task/taskUpdate', refuse: { error: 'Non ora' }, times: 1 });
  await button(page, 'Salva').click();
  await expect(viewer(page).getByText('Non ora')).toBeVisible();

  // With unsaved changes, Escape asks first, and going on has to keep the time that was entered.
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: 'Continua a modificare' }).click();
  await expect(field(page, 'Scadenza', /^Ora/)).toHaveValue('14:30');
  await button(page, 'Salva').click();
  await expect(viewer(page)).toHaveCount(0);
  const latest = async () => (await service.requests(/taskUpdate/)).at(-1)!.body;
  expect(await latest()).toMatchObject({ start: times.start, end: times.start });

  // The start is optional, and clearing its date clears the time as well.
  await open(page, 'Forare i fianchi');
  await button(page, 'Modifica').click();
  await field(page, 'Inizio', /Inizio/).fill('');
  await page.keyboard.press('Enter');
  await expect(viewer(page)).toHaveCount(0);
  // The cleared start is sent as an empty text instead of being left out, and the deadline stays
  // as it was.
  expect(await latest()).toMatchObject({ start: '', end: times.start });
});

test('a reader can complete a task and download its files, and a URL opens the task', async ({
  page,
  signedIn,
}) => {
  const bruno = await signedIn('bruno');
  const [{ attachments }] = await bruno.ask('GET', 'context/106/messages?search-query=portarsi');
  const { id, title } = attachments[0];
  await enter(page, 'bruno', `context/106/tasks/${id}/view`);
  const dialog = page.getByRole('dialog', { name: title });
  // Starts to wait before the click, because an event that comes earlier would be missed.
  const download = page.waitForEvent('download');
  await dialog.getByRole('button', { name: /^Scarica: / }).click();
  expect((await download).suggestedFilename()).toMatch(/\.pdf$/);
  await dialog.getByRole('checkbox').click();
  await expect(dialog.getByText('Fatto da')).toBeVisible();
  // Bruno may complete the task, but isn't offered to edit it.
  await expect(dialog.getByRole('button', { name: 'Modifica' })).toHaveCount(0);
  await page.keyboard.press('Escape');
  // Closing a task that was opened by its address leads to the list of tasks, not out of the box.
  await expect(page).toHaveURL(/context\/106\/tasks$/);

  await page.goto('context/106/tasks/99999/view');
  await expect(
    page.getByRole('dialog').getByText('Questo task è stato eliminato o non è più condiviso con te.'),
  ).toBeVisible();
});

test('a task stays open while the service refuses everything for a moment', async ({
  page,
  service,
  signedIn,
}) => {
  await addTask(await signedIn('anna'), 'Oliare il tavolo');
  await enter(page, 'anna', `context/${BOX}`);
  await open(page, 'Oliare il tavolo');
  // Without a path or a number of times, this refuses every request until another answer is set.
  await service.answer({ refuse: { error: 'Torna domani.' } });
  // The first request after the refusal, by which the viewer looks whether the task is gone.
  const looked = page.waitForResponse((response) => !!response.request().postData()?.includes('"get"'));
  await viewer(page).getByRole('checkbox').click();
  const refusal = page.getByRole('alertdialog').filter({ hasText: 'Torna domani.' });
  await expect(refusal).toBeVisible();
  // The viewer has to stay open even after this request was refused as well, since a refusal
  // doesn't prove that the task is gone. Going on earlier would miss a viewer that closes upon
  // that response.
  await (await looked).finished();
  await refusal.getByRole('button').click();

  // Replaces the refusal for this path by a normal answer that is merely 1 ms late, so completing
  // the task works in the viewer that is still open.
  await service.answer({ path: 'task/taskUpdate', delay: 1 });
  await viewer(page).getByRole('checkbox').click();
  await expect(viewer(page).getByRole('checkbox')).toBeChecked();
});
