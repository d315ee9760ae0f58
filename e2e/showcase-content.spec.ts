/*
 * Opens the dialogs and cards of a box's showcase and checks what they show, keep and store. Some
 * tests work in the browser alone: they page through the viewer by buttons, keys and touch events
 * sent over a CDP session, or watch its elements being collected as garbage. Others first write a
 * note, a task or homework through the API as a signed-in caller. For tasks, the API also plays
 * the part of another user who changes or deletes the task while its dialog is open, and `stored`
 * reads back the result.
 */
import type { CDPSession, Page } from '@playwright/test';

import type { Task } from '../src/contract/tasks';
import { Caller, test } from './callers';
import { chooseFromMenu } from './deeds/steps';
import { dialog, enter, expect } from './fixtures';

/** Id of the context "Cucina famiglia Rossi". */
const BOX = 110;
/** Id of the box "Vela sul Sebino", which has a single picture. */
const SAILING = 32;
const showcase = (box: number) => `../development/context/${box}/showcase`;

const viewer = (page: Page) => page.locator('vn-image-display');
const button = (page: Page, name: string) => dialog(page).getByRole('button', { name, exact: true });
const card = (page: Page, title: string) => page.locator('vn-task-panel li.card', { hasText: title });

/** Clicks the button that is named after this view. The names of other buttons may begin in the same way. */
const open = (page: Page, name: string) =>
  page.getByRole('button', { name: new RegExp(`^${name}(?![-\\w])`) }).click();

/** Swipes slowly with a finger, which may start on a video. */
async function swipe(page: Page, session: CDPSession): Promise<void> {
  // Sends one touch event with a point for each x, at a fixed height of 400. Without an x the list
  // of points is empty, which is what the protocol expects for `touchEnd`.
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...xs: number[]) =>
    session.send('Input.dispatchTouchEvent', { type, touchPoints: xs.map((x) => ({ x, y: 400 })) });
  await touch('touchStart', 1200);
  // Moves the finger from 1200 to 100 in eleven steps and waits for a frame after each one, so
  // that the page can react before the next move arrives.
  for (let x = 1100; x >= 100; x -= 100) {
    await touch('touchMove', x);
    await page.evaluate(() => new Promise(requestAnimationFrame));
  }
  await touch('touchEnd');
}

test('pages through pictures and videos by buttons, keys and swipes', async ({ page }) => {
  await enter(page, 'anna', showcase(1));
  await open(page, 'vn-image-display');
  const place = (number: number) => viewer(page).getByText(`${number}/12`);
  await expect(place(3)).toBeVisible();
  await expect(viewer(page).locator('vn-message')).toHaveCount(0);
  await expect(viewer(page).locator('vn-viewed-message')).toBeHidden();
  await expect(button(page, 'Schermo intero')).toHaveCount(0);

  const newTab = button(page, 'Apri Media in un nuovo Tab');
  const opened = page.waitForEvent('popup');
  await newTab.click();
  const picture = await opened;
  await expect(picture.getByRole('img')).toHaveJSProperty('complete', true);
  expect(await picture.evaluate(() => window.opener)).toBeNull();
  await picture.close();

  await button(page, 'Prossimo').click();
  await expect(place(4)).toBeVisible();
  await button(page, 'Precedente').click();
  await expect(place(3)).toBeVisible();
  const session = await page.context().newCDPSession(page);
  await swipe(page, session);
  await expect(place(4)).toBeVisible();
  const film = viewer(page).locator('video');
  // Four presses lead from 4 to 8. The place is awaited after each, so a skipped or repeated step
  // shows at once.
  for (let number = 5; number <= 8; number += 1) {
    await page.keyboard.press('ArrowRight');
    await expect(place(number)).toBeVisible();
  }
  // 4 is `HAVE_ENOUGH_DATA`: the browser expects to play the video through without stopping.
  await expect(film).toHaveJSProperty('readyState', 4);
  await expect(film, 'with its controls').toBeInViewport({ ratio: 0.99 });
  await expect(newTab).toHaveCount(0);
  await film.evaluate((player: HTMLVideoElement) => player.requestFullscreen());
  // The same swipe is made twice: in full screen it must leave the viewer at 8, and afterwards it
  // must lead to 9. The second one proves that the first had no effect because of the full screen,
  // and not because swipes on a video do nothing.
  await swipe(page, session);
  await page.evaluate(() => document.exitFullscreen());
  await expect(place(8), 'whoever watches on the whole screen stays').toBeVisible();
  await swipe(page, session);
  await expect(place(9)).toBeVisible();
  await expect(film).toHaveCount(0);
});

test('a single picture has no buttons for the next and previous one', async ({ page }) => {
  await enter(page, 'anna', showcase(SAILING));
  await open(page, 'vn-image-display');
  await expect(viewer(page).getByRole('img')).toBeVisible();
  await expect(button(page, 'Prossimo')).toHaveCount(0);
  await expect(button(page, 'Precedente')).toHaveCount(0);
  await expect(viewer(page).getByText('1/1')).toHaveCount(0);
});

// Opens and closes the viewer three times and gathers six weak references: one to the video and
// one to the viewer in each round. A `WeakRef` doesn't keep its element alive, so whatever is left
// after a collection is held by something else.
test('closing the viewer stops its video and leaks no memory', async ({ page }) => {
  await enter(page, 'anna', showcase(1));
  const session = await page.context().newCDPSession(page);
  // The array lives in the page, and the test has only a handle to it, because weak references
  // can't be sent to the test's own process.
  const closedElements = await page.evaluateHandle((): WeakRef<Element>[] => []);
  for (let time = 0; time < 3; time += 1) {
    await open(page, 'vn-image-display');
    await expect(viewer(page).getByText('3/12')).toBeVisible();
    for (let step = 3; step < 8; step += 1) {
      await page.keyboard.press('ArrowRight');
    }
    const film = viewer(page).locator('video');
    await expect(film).toHaveJSProperty('readyState', 4);
    await film.evaluate((player: HTMLVideoElement) => player.play());
    await closedElements.evaluate((seen) => {
      const film = document.querySelector('vn-image-display video')!;
      seen.push(new WeakRef(film), new WeakRef(film.closest('vn-image-display')!));
    });
    await page.keyboard.press('Escape');
    await expect(page.locator('dialog')).toHaveCount(0);
  }
  // Until another element gets the focus, the browser keeps a reference to the removed one.
  await page.keyboard.press('Tab');
  // Number of elements that a remaining listener or a playing video keeps in memory.
  const remaining = async () => {
    // Collection is forced because `deref` can go on returning an element until it has been
    // collected. The count is polled, since references may be released a little later.
    await session.send('HeapProfiler.collectGarbage');
    return closedElements.evaluate((seen) => seen.filter((one) => one.deref()).length);
  };
  await expect.poll(remaining).toBe(0);
});

test('shows a note with its formatting, without running scripts', async ({ page, signedIn }) => {
  // Mixes formatting with two ways to run a script: an event handler on an image that can't load,
  // and a script element. The bold text has to survive, while the handler and the script element
  // must be gone.
  const content =
    '<p><b>Noce</b> e rovere<img src="x" onerror="document.title = \'!\'"></p><script>1</script>';
  const anna = await signedIn('anna');
  await anna.write(BOX, 'Ecco', 'blogging', { type: 'blogging', title: 'Legni', content });
  await enter(page, 'anna', showcase(BOX));
  await open(page, 'vn-blog-dialog');
  const note = page.getByRole('dialog', { name: 'Legni' });
  await expect(note.locator('b, strong')).toHaveText('Noce');
  await expect(note).toContainText('Noce e rovere');
  await expect(note.locator('[onerror], script')).toHaveCount(0);
  await button(page, 'Chiudi').click();
  await expect(page.locator('dialog')).toHaveCount(0);
});

/**
 * Since `fields` is spread last, it can replace the defaults, as the homework below does with its
 * empty end.
 */
const addTask = (anna: Caller, fields: object) =>
  anna.write(BOX, 'Da fare', 'task', { text: 'Noce', start: '', end: '2035-02-03T17:00:00.000Z', ...fields });

/**
 * Searches the box by title and takes the first hit, or undefined if there is none. Titles
 * therefore have to tell the tasks apart.
 */
async function stored(anna: Caller, title: string): Promise<Task | undefined> {
  const asked = { action: 'get', objid: BOX, page_number: 1, open_search: title };
  return (await anna.ask('POST', 'task/taskUpdate', asked)).data[0];
}

test('reassigning a task keeps what others have changed, and updates every card of the task', async ({
  page,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  const { id: own } = anna.user;
  await addTask(anna, { type: 'tasks', title: 'Fresare', assigned_to: own, responsible: own });
  await enter(page, 'anna', showcase(BOX));
  await card(page, 'Fresare').getByRole('button', { name: 'Mostra Gruppi' }).click();
  await expect(page.getByRole('dialog', { name: 'Mostra Gruppi' })).toContainText('Amministratori');
  await page.keyboard.press('Escape');

  await chooseFromMenu(page, 'vn-task-panel li.card', 'Fresare', 'Modifica');
  await dialog(page).getByLabel('Assegnato a').selectOption('Bruno Marchetti');
  // The dialog was opened before this update, so it was filled with the old title and state.
  // Saving may change the assignee, but must not bring back "Fresare" or undo the completion: the
  // stored task ends up with Bruno, the same responsible user, and done '1'.
  const { id: msgid } = (await stored(anna, 'Fresare'))!;
  await anna.ask('POST', 'task/taskUpdate', { action: 'update', msgid, title: 'Forare', done: '1' });
  await button(page, 'Salva').click();
  await expect(page.locator('dialog')).toHaveCount(0);
  await expect(card(page, 'Forare')).toContainText('Bruno Marchetti');
  await expect(card(page, 'Forare')).toContainText('Fatto');
  await expect(page.locator('vn-attachment-task').first()).toContainText('Bruno Marchetti');
  const { assigned_to_detail, responsible, done } = (await stored(anna, 'Forare'))!;
  expect([assigned_to_detail?.name, responsible, done]).toEqual(['Bruno', own, '1']);

  await chooseFromMenu(page, 'vn-task-panel li.card', 'Forare', 'Modifica');
  await dialog(page).getByLabel('Task completato').uncheck();
  await button(page, 'Salva').click();
  await expect(card(page, 'Forare')).toContainText('In attesa');

  await chooseFromMenu(page, 'vn-task-panel li.card', 'Forare', 'Elimina');
  await button(page, 'Sì').click();
  await expect(card(page, 'Forare')).toHaveCount(0);
  await expect(page.locator('vn-attachment-task', { hasText: 'Forare' })).toHaveCount(0);
});

test('keeps the text typed into a task that others have deleted, and removes its card', async ({
  page,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  const { id: own } = anna.user;
  await addTask(anna, { type: 'tasks', title: 'Levigare', assigned_to: own, responsible: own });
  await enter(page, 'anna', showcase(BOX));
  await chooseFromMenu(page, 'vn-task-panel li.card', 'Levigare', 'Modifica');
  await dialog(page).getByLabel('Nome Attività').fill('Lucidare');
  // Deletes the task behind the open dialog. Saving then has to fail visibly, while the typed name
  // stays in its field and the card goes.
  const { id: msgid } = (await stored(anna, 'Levigare'))!;
  await anna.ask('POST', 'task/taskUpdate', { action: 'delete-blg', msgid });
  await button(page, 'Salva').click();
  await expect(dialog(page)).toContainText('Non è più qui');
  await expect(dialog(page).getByLabel('Nome Attività')).toHaveValue('Lucidare');
  await expect(card(page, 'Levigare')).toHaveCount(0);
});

test('editing homework without a deadline keeps its group', async ({ page, signedIn }) => {
  const anna = await signedIn('anna');
  const { groups } = await anna.ask('GET', `context/${BOX}/groups?active=true`);
  const { id: assigned_to_group, name } = groups[1];
  const { id: responsible } = anna.user;
  await addTask(anna, { type: 'homework', title: 'Disegnare', assigned_to_group, responsible, end: '' });
  await enter(page, 'anna', showcase(BOX));
  await chooseFromMenu(page, 'vn-task-panel li.card', 'Disegnare', 'Modifica');
  await expect(dialog(page).getByLabel('Assegnato a')).toHaveValue(name);
  // The group is fixed here, so only the responsible user is edited; the stored homework must
  // still carry the group's title afterwards.
  await expect(dialog(page).getByLabel('Assegnato a')).toBeDisabled();
  await dialog(page).getByLabel('Responsabile').selectOption('Bruno Marchetti');
  await button(page, 'Salva').click();
  await expect(page.locator('dialog')).toHaveCount(0);
  await expect(card(page, 'Disegnare')).toContainText(name);
  expect(await stored(anna, 'Disegnare')).toMatchObject({
    assigned_to_group_title: name,
    responsible_detail: { name: 'Bruno' },
  });
});

test('opens the answers of one student, and from there those of all students', async ({ page }) => {
  await enter(page, 'anna', showcase(1));
  await open(page, 'vn-task-dialog');
  await expect(dialog(page).getByRole('heading', { name: 'Risposte inviate da' })).toContainText('Bruno');
  // The dialog starts with a single student, so exactly one answer can be checked until the button
  // below leads to the full list.
  await expect(dialog(page).getByRole('button', { name: /^Controlla: / })).toHaveCount(1);
  await button(page, 'Torna a tutti gli invii').click();
  await expect(dialog(page).getByRole('button', { name: 'Vedi' }).first()).toBeVisible();
});
