/*
 * Drives the task lists of two boxes in a browser, from searching and paging to completing a task
 * and the phone layout. Tests that complete a task first create it with `plan`, so that it exists
 * before the page loads its list. They then click its card through `tick` and compare the page
 * with what `stored` reads from the service. Failures and delays are set up with `service.answer`
 * before the click that they should affect, and `service.requests` shows which searches the page
 * has sent.
 */
import type { Page } from '@playwright/test';

import type { Task } from '../src/contract/tasks';
import { Caller, test } from './callers';
import { enter, expect, press, reach } from './fixtures';

/** Ids of the boxes "Ferri Arredi" and "Cucina famiglia Rossi", which lies two levels below it. */
const [OXEL, BOX] = [1, 110];

/**
 * The action matters, because `stored` and the searches of the page post to the same path with
 * other actions.
 */
const update = { path: 'task/taskUpdate', action: 'update' };
/**
 * Needed for the case in which a request for attachments gets lost along with the updates.
 */
const attachmentsRequest = { path: 'tasks/homework/*/attachments' };

const cards = (page: Page) => page.locator('vn-task-details');
/**
 * The name matches any part of a title, so a title must occur on one card only, or a click fails
 * as ambiguous.
 */
const tick = (page: Page, title: string) => cards(page).getByRole('checkbox', { name: title });
const notice = (page: Page) => page.getByRole('alertdialog');

/**
 * Creates a task for anna that is due in 86,400,000 ms, which is 24 hours, so it can't become late
 * while a test runs.
 */
async function plan(anna: Caller, title: string): Promise<void> {
  const end = new Date(Date.now() + 86_400_000).toISOString();
  const task = { title, text: '', start: '', end, assigned_to: anna.user.id, responsible: '' };
  await anna.write(BOX, 'Chi lo fa?', 'task', { type: 'tasks', content: 'task', ...task });
}

/**
 * Asks the service directly, so the result is what was saved and not what the page displays. It is
 * the first hit of a text search in BOX, or undefined if nothing matches.
 */
async function stored(anna: Caller, title: string): Promise<Task | undefined> {
  const asked = { action: 'get', objid: BOX, page_number: 1, open_search: title };
  return (await anna.ask('POST', update.path, asked)).data[0];
}

test('finds tasks by text, state and people, by keyboard', async ({ page }) => {
  await enter(page, 'anna', `context/${OXEL}/tasks`);
  // This is one page of the list and not the number of tasks, since the test about switching tabs
  // goes on to page 2.
  await expect(cards(page)).toHaveCount(10);
  await reach(page.getByPlaceholder('Cerca Task'));
  await page.keyboard.type('pialletto');
  await page.keyboard.press('Enter');
  await expect(cards(page)).toHaveCount(1);
  await expect(cards(page)).toContainText('Scaduto');

  // This task is late, but the advanced search starts with the tasks that aren't.
  await press(page.getByRole('button', { name: 'Ricerca avanzata' }));
  await expect(page.getByRole('button', { name: 'In attesa', pressed: true })).toBeVisible();
  await press(page.getByRole('button', { name: 'Svuota la ricerca' }));
  await expect(cards(page)).toHaveCount(10);
  // The filter disappears together with the advanced search, which is why the search is opened
  // again below.
  await expect(page.getByRole('button', { name: 'In attesa' })).toBeHidden();

  await press(page.getByRole('button', { name: 'Ricerca avanzata' }));
  await press(page.getByRole('button', { name: 'Scaduto', exact: true }));
  await reach(page.getByLabel('Assegnato a'));
  await page.keyboard.type('anna');
  await page.keyboard.press('Enter');
  // Counting the cards that lack a text shows that all cards have it. An empty list would pass as
  // well, so the last check asks for one particular card.
  await expect(cards(page).filter({ hasNotText: 'Anna Ferri' })).toHaveCount(0);
  await expect(cards(page).filter({ hasNotText: 'Scaduto' })).toHaveCount(0);
  await expect(cards(page).filter({ hasText: 'Firmare il contratto d’affitto' })).toHaveCount(1);
});

test('clearing the search text keeps all filters, but not the order', async ({ page, service }) => {
  await enter(page, 'anna', `context/${OXEL}/tasks`);
  await page.getByRole('button', { name: 'Ultimo inserito' }).click();
  await page.getByRole('menuitemradio', { name: 'Titolo AZ' }).click();
  await page.getByRole('button', { name: 'Ricerca avanzata' }).click();
  await page.getByRole('button', { name: 'Scaduto', exact: true }).click();
  await page.getByRole('checkbox', { name: 'Includi sottocontesti' }).uncheck();
  await page.getByPlaceholder('Cerca Task').fill('pialletto');
  await page.getByPlaceholder('Cerca Task').press('Enter');
  // Without `exact`, the name would also match "Svuota la ricerca", which resets the filters too.
  await page.getByRole('button', { name: 'Svuota', exact: true }).click();
  // Reads the requests again at each poll, as the search with the cleared text may not have been
  // sent yet.
  const lastSearch = async () => (await service.requests(update.path)).at(-1)!.body;
  await expect
    .poll(lastSearch)
    .toMatchObject({ open_search: '', order_by: 'datelast', expired: 'yes', in_all_child: 'no' });
  // The form has to agree with the request, or the user would see a filter that isn't applied.
  await expect(page.getByRole('checkbox', { name: 'Includi sottocontesti' })).not.toBeChecked();
});

test('names in the advanced search are readable in windows of any width', async ({ page }) => {
  await enter(page, 'anna', `context/${OXEL}/tasks`);
  await press(page.getByRole('button', { name: 'Ricerca avanzata' }));
  const field = page.getByLabel('Responsabile');
  await field.fill('Davide Lombardi');
  // The entered name stays the same while the window changes, so each width is measured with the
  // same text.
  for (const width of [1040, 1240, 1280, 1360, 1440]) {
    await page.setViewportSize({ width, height: 800 });
    // The scroll width includes text that is cut off. A text of 150 pixels in a field with room
    // for 130 would give 20, and 0 means that the whole name fits.
    const hidden = await field.evaluate((input) => input.scrollWidth - input.clientWidth);
    expect(hidden, `${width} pixels`).toBe(0);
  }
});

test('switching tabs and back keeps the list of tasks without loading it again', async ({
  page,
  service,
}) => {
  await enter(page, 'anna', `context/${OXEL}/tasks`);
  await page.getByRole('button', { name: 'Pagina successiva' }).click();
  await expect(page.locator('vn-pager [aria-current=page]')).toHaveText('2');
  const titles = await cards(page).getByRole('checkbox').allInnerTexts();
  // Counted before the tabs are switched, so a single further search would make the comparison at
  // the end fail.
  const asked = (await service.requests(update.path)).length;

  await page.getByRole('tab', { name: 'Tasks', exact: true }).focus();
  await page.keyboard.press('ArrowRight');
  await expect(page.getByRole('tab', { name: 'Task Scheduler' })).toBeFocused();
  await expect(cards(page).first()).toBeHidden();
  await page.keyboard.press('ArrowLeft');
  // Waiting comes first because `allInnerTexts` reads the cards at once, without retrying.
  await expect(cards(page).first()).toBeVisible();
  expect(await cards(page).getByRole('checkbox').allInnerTexts()).toEqual(titles);
  expect(await service.requests(update.path)).toHaveLength(asked);
});

test("completing a task shows at once, also in its message, and doesn't move its card", async ({
  page,
  service,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  await plan(anna, 'Misurare');
  await enter(page, 'anna', `context/${BOX}/tasks`);
  await page.getByRole('button', { name: 'Ricerca avanzata' }).click();
  // The advanced search starts without completed tasks, so the badge found later must come from
  // the click below.
  await expect(cards(page).filter({ hasText: 'Fatto' })).toHaveCount(0);
  // The response takes a second, which leaves time to see whether the page shows the change before
  // it arrives.
  await service.answer({ ...update, delay: 1000, times: 1 });
  // Clicks and looks within the page, in the next animation frame. A retrying expectation could
  // also pass a second later, once the response is there, and would prove nothing about showing at
  // once.
  const isShown = await tick(page, 'Misurare').evaluate((control: HTMLElement) => {
    control.click();
    return new Promise((resolve) =>
      requestAnimationFrame(() => resolve(control.getAttribute('aria-checked') === 'true')),
    );
  });
  expect(isShown).toBe(true);
  await expect(page.locator('vn-attachment-task').first()).toContainText('Anna Ferri');
  await expect(page.locator('vn-attachment-task .badge').first()).toContainText(/fatto/i);
  // The card stays first although the search in force leaves out completed tasks.
  await expect(cards(page).first()).toContainText('Misurare');
  expect(await stored(anna, 'Misurare')).toMatchObject({ done: '1' });
});

test('shows the stored state and the reason if completing a task fails', async ({
  page,
  service,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  await plan(anna, 'Misurare');
  await enter(page, 'anna', `context/${BOX}/tasks`);
  const wentWrong = 'Operazione non andata a buon fine';
  // The number of times must fit the requests that one click causes. An effect left over would hit
  // the next round, and one too few would let the update succeed. The last case also loses a
  // request for the attachments, and the card must still return to its stored state.
  for (const { effects, error } of [
    { effects: [{ ...update, refuse: { error: 'Non ora' }, times: 1 }], error: 'Non ora' },
    { effects: [{ ...update, status: 500, times: 2 }], error: wentWrong },
    { effects: [{ ...update, drop: true, times: 2 }], error: wentWrong },
    {
      effects: [
        { ...update, drop: true, times: 2 },
        { ...attachmentsRequest, drop: true, times: 1 },
      ],
      error: wentWrong,
    },
  ]) {
    await Promise.all(effects.map((effect) => service.answer(effect)));
    await tick(page, 'Misurare').click();
    await expect(notice(page)).toContainText(error);
    await notice(page).getByRole('button', { name: 'OK' }).click();
    // Each round must end with an open task, since the next click is meant to complete it again.
    await expect(tick(page, 'Misurare')).not.toBeChecked();
    expect(await stored(anna, 'Misurare')).toMatchObject({ done: '0' });
  }

  // The service has saved the change, but both responses get lost.
  await service.answer({ ...update, drop: 'answer', times: 2 });
  await tick(page, 'Misurare').click();
  await expect(page.locator('vn-attachment-task .badge').first()).toContainText(/fatto/i);
  await expect(tick(page, 'Misurare')).toBeChecked();
  // A missing notice counts as hidden, so this is checked after the badge and the checkbox have
  // shown the outcome.
  await expect(notice(page)).toBeHidden();

  const { id: msgid } = (await stored(anna, 'Misurare'))!;
  // Deletes the task behind the back of the page, whose list still shows its card.
  await anna.ask('POST', update.path, { action: 'delete-blg', msgid });
  await tick(page, 'Misurare').click();
  await expect(notice(page)).toContainText('Questo task è stato eliminato');
  await expect(cards(page).filter({ hasText: 'Misurare' })).toHaveCount(0);
});

test('on a phone, a tap opens the task, and the name of its box opens the tasks there', async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 844 });
  await enter(page, 'anna', `context/${OXEL}/tasks`);
  const card = cards(page).filter({ hasText: 'Riportare indietro il pialletto' });
  // The position counts from the top left corner of the card. It lies near the right end of the
  // top edge, away from the checkbox and the links, which would react to the tap themselves.
  await card.click({ position: { x: 340, y: 8 } });
  await expect(page.locator('vn-image-display')).toContainText('Riportare indietro il pialletto');
  // The service doesn't send the message of the task, and an empty one would have broken links.
  await expect(page.locator('vn-image-display vn-message')).toHaveCount(0);
  await page.keyboard.press('Escape');
  await expect(page.locator('vn-image-display dialog')).toHaveCount(0);
  await card.getByRole('link', { name: '[Produzione]' }).click();
  await expect(page).toHaveURL(/context\/102\/tasks$/);
  await expect(cards(page).first()).toBeVisible();
  await cards(page).first().getByRole('link', { name: 'Dashboard' }).click();
  await expect(page).not.toHaveURL(/tasks$/);
  // A document wider than the window of 390 pixels would scroll sideways.
  expect(await page.evaluate(() => document.documentElement.scrollWidth)).toBe(390);
});
