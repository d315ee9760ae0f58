/*
 * Tests recurring task schedules in a browser, from the form that creates and edits them to what
 * the service receives and stores. Each test opens the tab through openScheduler, and choose
 * reaches the actions of an existing schedule through the menu on its card. Results are checked on
 * the cards, in the templates that the service returns, or in the requests it has recorded. One
 * test alters the replies on their way to the page, to show the form values that it can't offer
 * itself.
 */
import type { Page } from '@playwright/test';

import type { TaskTemplate } from '../src/contract/tasks';
import { test } from './callers';
import { enter, expect, follow, showTab } from './fixtures';

/** Ids of the boxes "Ferri Arredi", which has a schedule of each frequency, and "Casa sul lago", which has none. */
const [WORKSHOP, HOUSE] = [1, 2];

/**
 * Doesn't match a confirmation, which has the role alertdialog, so the form and the question about
 * leaving it can be told apart.
 */
const dialog = (page: Page) => page.getByRole('dialog');
const card = (page: Page, name: string) => page.locator('vn-task-scheduler li', { hasText: name });

async function openScheduler(page: Page, name: string, box: number): Promise<void> {
  await enter(page, name, `context/${box}/tasks`);
  await showTab(page, 'Task Scheduler');
}

/**
 * The menu entry is searched for in the whole page, not within the card. Both steps use Enter, so
 * the keyboard test can use them, too.
 */
async function choose(page: Page, name: string, entry: string): Promise<void> {
  await card(page, name).getByRole('button', { name: 'Opzioni' }).press('Enter');
  await page.getByRole('menuitem', { name: entry }).press('Enter');
}

test('creates, edits and deletes a task schedule by keyboard', async ({ page, signedIn }) => {
  await openScheduler(page, 'anna', HOUSE);
  await expect(page.getByText('Non ci sono ancora Task Scheduler')).toBeVisible();
  await page.getByRole('button', { name: 'Aggiungi Task Scheduler' }).press('Enter');

  // Types into whatever element has the focus.
  const tab = () => page.keyboard.press('Tab');
  // Fills one field and moves on to the next, so the calls below have to follow the tab order of
  // the form. A field added in between would shift all the texts after it.
  const write = async (text: string) => {
    await page.keyboard.type(text);
    await tab();
  };
  // Typing goes to the focused element, so the form has to be open with the focus in its first
  // field before the first text is written.
  await expect(dialog(page).getByLabel('Nome del Task Scheduler')).toBeFocused();
  await write('Legna');
  await write('Portare la legna');
  await write('Due ceste, asciutte.');
  await write('Settim');
  await write('3');
  // Selects the date that is already in the field, so that the typed one replaces it instead of
  // being added to it.
  await page.keyboard.press('ControlOrMeta+a');
  await write('12/3/2099');
  await tab();
  await write('(UTC+01:00) Bern');
  await write('2');
  await write('09');
  await write('0');
  const late = dialog(page).getByText("Scegli una scadenza successiva all'inizio del task.");
  await expect(late).toBeVisible();
  // The task ends 0 days after the start of the schedule but begins 2 days after it, at 09:00. The
  // message has to disappear as soon as the deadline is later than that beginning.
  await write('18');
  await expect(late).toBeHidden();
  // The schedule starts on 12 March and the task 2 days later, hence Saturday 14 March.
  await expect(dialog(page).getByText('inizia sabato 14 marzo 2099, 09:00')).toBeVisible();
  await expect(dialog(page).getByText('scade sabato 14 marzo 2099, 18:00')).toBeVisible();

  const save = dialog(page).getByRole('button', { name: 'Salva' });
  await save.press('Enter');
  await expect(dialog(page).getByText('Scegli almeno un gruppo', { exact: true })).toBeVisible();
  // Saving an incomplete form moves the focus to the field to be corrected: first to the groups,
  // and once they are chosen, to "Responsabile".
  await expect(dialog(page).getByRole('checkbox').first()).toBeFocused();
  await dialog(page).getByLabel('Membri').press('Space');
  await dialog(page).getByLabel('Assegnato a').selectOption('Bruno Marchetti');
  await save.press('Enter');
  await expect(dialog(page).getByLabel('Responsabile')).toBeFocused();
  await dialog(page).getByLabel('Responsabile').selectOption('Bruno Marchetti');
  await save.press('Enter');
  await expect(card(page, 'Legna')).toContainText('Ogni 3 settimane');
  // The button that opened the form disappears with the empty list, so another element has to get the focus.
  await expect(dialog(page)).toHaveCount(0);
  // With no element focused, the selector matches nothing, so a count of 1 proves that the focus
  // wasn't lost.
  await expect(page.locator(':focus')).toHaveCount(1);

  const anna = await signedIn('anna');
  // Asks the service directly, apart from the page, so the test sees what was really stored and
  // not just what the page displays.
  const stored = async (): Promise<TaskTemplate[]> =>
    (await anna.ask('POST', 'task/taskUpdate', { action: 'get', objid: HOUSE, page_number: 1 })).templates;
  // The start is compared by its day only, whatever time follows the space. As toMatchObject also
  // compares the length of arrays, a list with this one entry proves that nothing was stored
  // twice.
  const expected = {
    title: 'Portare la legna',
    repeats: 'WEEKLY',
    repeat_every: 3,
    start_on: expect.stringMatching(/^2099-03-12 /),
    timezone: 'Europe/Berlin',
    task_start_day: 2,
    task_end_day: 0,
    task_end_hour: 18,
  };
  expect(await stored()).toMatchObject([expected]);

  await choose(page, 'Legna', 'Modifica');
  // The zone was typed as "Bern" but is stored as Europe/Berlin, so the form shows it as Berlin
  // when it is opened again.
  await expect(dialog(page).getByLabel('Fuso orario').locator('option:checked')).toHaveText(
    '(UTC+01:00) Berlin',
  );
  await dialog(page).getByLabel('Ripetizione').selectOption('In un giorno della settimana');
  await expect(dialog(page).getByText('Esempio:')).toHaveCount(0);
  await save.press('Enter');
  await expect(card(page, 'Legna')).toContainText('Ogni lunedì');
  // With the other frequency, repeat_every changes from the number 3 to the name of a day. The
  // remaining values must survive the edit.
  expect(await stored()).toMatchObject([{ ...expected, repeats: 'WEEKDAYS', repeat_every: 'monday' }]);

  await choose(page, 'Legna', 'Altre opzioni');
  // Confirms the deletion, which leaves the box without schedules, as the test found it.
  await dialog(page).getByRole('button', { name: 'Sì' }).press('Enter');
  await expect(page.getByText('Non ci sono ancora Task Scheduler')).toBeVisible();
  expect(await stored()).toEqual([]);
});

test("editing a schedule keeps stored values that the form can't offer any more", async ({
  page,
  service,
}) => {
  await page.route('**/task/taskUpdate', async (route) => {
    const response = await route.fetch();
    const reply = await response.json();
    // Replies without templates pass through unchanged. Only the copy sent to the page is altered,
    // not what the service has stored.
    for (const template of reply.templates ?? []) {
      Object.assign(template, {
        timezone: 'Mars/Olympus',
        assigned_to: 999,
        assigned_to_detail: { name: 'Ugo', surname: 'Partito' },
        groups: [...template.groups, { id: 998, name: 'Tornitori' }],
        ...(template.name === 'Chiusura del mese' && { repeats: 'YEARLY' }),
      });
    }
    await route.fulfill({ response, json: reply });
  });
  // Has to be set before the form opens. Without the list of members, the form can't offer the
  // assigned person and has to keep the stored id 999.
  await service.answer({ path: 'groups/members', refuse: { error: 'Nessuno risponde' } });
  await openScheduler(page, 'anna', WORKSHOP);
  await choose(page, 'Furgoni', 'Modifica');
  await expect(dialog(page).getByText('Nessuno risponde')).toBeVisible();
  await expect(dialog(page).getByLabel('Tornitori (non più attivo)')).toBeChecked();
  await dialog(page).getByLabel('Titolo').fill('Lavare i furgoni');
  await dialog(page).getByRole('button', { name: 'Salva' }).click();
  // The request follows the click with some delay, hence the polling. The inactive group 998 has
  // to be sent along with the two others.
  await expect
    .poll(async () => (await service.requests(/^tasktemplates/)).map(({ body }) => body))
    .toMatchObject([
      {
        title: 'Lavare i furgoni',
        timezone: 'Mars/Olympus',
        assigned_to: 999,
        groups: [{ id: 10 }, { id: 11 }, { id: 998 }],
      },
    ]);
  // A person who is no longer available isn't replaced by another one.
  await dialog(page).getByLabel('Tornitori').uncheck();
  await expect(dialog(page).getByLabel('Assegnato a')).toHaveValue('');
  await page.keyboard.press('Escape');
  // The changed form asks before it closes. It has to be gone before the next schedule can be
  // opened.
  await page.getByRole('alertdialog').getByRole('button').first().click();

  // A frequency that the form doesn't know has to be chosen again, and isn't replaced silently.
  await choose(page, 'Chiusura del mese', 'Modifica');
  await dialog(page).getByLabel('Titolo').fill('Chiudere i conti');
  await dialog(page).getByRole('button', { name: 'Salva' }).click();
  await expect(dialog(page).getByLabel('Ripetizione')).toBeFocused();
  await expect(dialog(page).getByLabel('Ripetizione')).toHaveValue('');
  // Still only the request that saved "Furgoni", so the form without a frequency sent nothing.
  expect(await service.requests(/^tasktemplates/)).toHaveLength(1);
});

test('the "+" menu offers to create what the open tab shows, also after switching boxes', async ({
  page,
}) => {
  await openScheduler(page, 'anna', WORKSHOP);
  const plus = page.getByRole('button', { name: 'Crea', exact: true });
  const offered = page.locator('vn-speed-dial li');
  await plus.click();
  await expect(offered.last()).toHaveText('Crea un Task Scheduler');
  await offered.last().getByRole('button').click();
  await expect(dialog(page).getByLabel('Nome del Task Scheduler')).toBeVisible();
  await page.keyboard.press('Escape');

  await follow(page, `context/${HOUSE}/tasks`);
  // Waits for the other box, because the menu could otherwise still belong to the previous one.
  await expect(page.getByRole('heading', { name: 'Casa sul lago' })).toBeVisible();
  await plus.click();
  await expect(offered.last()).not.toHaveText('Crea un Task Scheduler');
  await offered.last().getByRole('button').click();
  await expect(dialog(page).getByLabel('Scrivi un messaggio')).toBeVisible();
});

test('guests can plan recurring tasks, too', async ({ page }) => {
  await openScheduler(page, 'carla', WORKSHOP);
  await expect(card(page, 'Furgoni')).toContainText(/Starting from: \w+, \d+ \w+ \d{4}/);
  // This user sees the page in English. The exact name keeps "Create Task Scheduler" from matching
  // as well.
  await page.getByRole('button', { name: 'Create', exact: true }).click();
  await page.getByRole('button', { name: 'Create Task Scheduler' }).click();
  await expect(dialog(page)).toBeVisible();
});
