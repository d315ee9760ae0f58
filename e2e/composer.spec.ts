/*
 * Drives the dialog for writing a message in a real browser, and checks the outcome from several
 * sides: what the dialog shows, which cards appear on the page, and which insert requests
 * `sentMessages` finds at the service. A typical run opens a context with `enter` and the dialog
 * with `begin`, fills the text, picks groups in the nested drawer with `tap`, and clicks `send`.
 * Failures have to be arranged before that click: `service.answer` prepares a reply,
 * `breakConnection` cuts the connection until its returned function is called, and `hold` keeps a
 * request back until released. The unsent draft outlives the dialog, so what one dialog leaves
 * behind is what the next `begin` finds.
 */
import { Locator, Page } from '@playwright/test';

import type { Group } from '../src/contract/groups';
import { test } from './callers';
import { composer, sentMessages, messageText } from './composing';
import { Ear } from './ear';
import { breakConnection, enter, expect, follow, hold, reach, signIn, signOutAndLose } from './fixtures';
import { hide } from './hidden-page';

/** Id of the context "Cucina famiglia Rossi", which lies in "Commesse" in "Ferri Arredi". */
const BOX = 110;

const send = (page: Page) => composer(page).getByRole('button', { name: 'INVIA' });
/**
 * Searches the whole page for list items that contain the text, so a count also reveals
 * duplicates: two messages with the same text give 2.
 */
const card = (page: Page, content: string) => page.getByRole('listitem').filter({ hasText: content });

/**
 * Returns once the dialog is visible, so callers can use its fields at once. It doesn't clear the
 * text field: a draft that was left behind is still in it.
 */
async function begin(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Scrivi un messaggio' }).click();
  await expect(composer(page)).toBeVisible();
}

/**
 * Without `exact`, the name only has to occur in the button's name. The tests use the same button
 * to open the drawer and, with `toContainText`, to read what has been chosen.
 */
const choice = (page: Page, name: string): Locator => composer(page).getByRole('button', { name });
/**
 * The dialog inside the composer where contexts and groups are chosen. The locator is resolved
 * anew at each use, so it can be created before the drawer is open.
 */
const drawer = (page: Page) => composer(page).getByRole('dialog');

/**
 * Clicks the buttons in the given order, like a path: 'Commesse', 'Seleziona' goes to a context
 * and then picks it. Each click is awaited, because a button may appear only after the one before
 * it was clicked. `exact` is needed since a name can be part of a longer one, and Playwright
 * refuses to click when two buttons match.
 */
async function tap(within: Locator, ...names: string[]): Promise<void> {
  for (const name of names) {
    await within.getByRole('button', { name, exact: true }).click();
  }
}

/** Clicks the dialog's own close button, which comes before those of attachments. */
const close = (page: Page) => composer(page).getByRole('button', { name: 'Chiudi' }).first().click();

test('a new message appears at once for its author and for another user in the same context', async ({
  page: anna,
  elsewhere: bruno,
}) => {
  await Promise.all([enter(anna, 'anna', `context/${BOX}`), enter(bruno, 'bruno', `context/${BOX}`)]);
  await begin(anna);
  await messageText(anna).fill('Pranzo a mezzogiorno?');
  // No group has been chosen yet, so this click sends nothing. The dialog offers 'Scegli' instead,
  // which opens the drawer, and the message goes out with the second click on send below.
  await send(anna).click();
  await anna.getByRole('button', { name: 'Scegli', exact: true }).click();
  await tap(drawer(anna), 'Membri');
  await expect(drawer(anna).getByText('Bruno Marchetti')).toBeVisible();
  await tap(drawer(anna), 'Fatto');
  await send(anna).click();

  await expect(composer(anna)).toBeHidden();
  await expect(card(anna, 'Pranzo a mezzogiorno?')).toHaveCount(1);
  // Bruno was in the context before the message was sent, so it has to reach a page that is
  // already open. There it is announced by this button, and after the click it must be listed
  // once, not twice.
  await bruno.getByRole('button', { name: 'Vedi nuovi messaggi' }).click();
  await expect(card(bruno, 'Pranzo a mezzogiorno?')).toHaveCount(1);
});

test('adding a file, note, event or task opens its form focused, and keeps the draft', async ({ page }) => {
  const dialog = page.getByRole('dialog', { name: 'Scrivi un messaggio' });
  const add = async (app: string, thing: string) => {
    await follow(page, `context/${BOX}/${app}`);
    await page
      .getByRole('main')
      .getByRole('button', { name: `Aggiungi ${thing}`, exact: true })
      .click();
  };
  await page.setViewportSize({ width: 390, height: 844 });
  await enter(page, 'anna', `context/${BOX}`);
  for (const { app, thing, first } of [
    { app: 'media', thing: 'Media', first: 'Scegli le immagini' },
    { app: 'docs', thing: 'File', first: 'Scegli i file' },
    { app: 'notes', thing: 'Nota', first: 'Aggiungi titolo' },
    { app: 'planner', thing: 'Evento', first: 'Aggiungi titolo' },
    { app: 'tasks', thing: 'Task', first: 'Nome Attività' },
  ]) {
    await add(app, thing);
    // What gets the focus can be a labelled field or a button, depending on the app, and `or`
    // accepts either.
    const field = dialog.getByLabel(first).or(dialog.getByRole('button', { name: first }));
    await expect(field).toBeFocused();
    const top = await field.evaluate((element) => element.getBoundingClientRect().top);
    // The field has to start within roughly the upper half of the 844 pixels. The second argument
    // puts its name into the failure message, since the same line runs for five apps.
    expect(top, first).toBeLessThan(440);
    // The form of the task, the last in the list, stays open because the steps after the loop
    // continue in it.
    if (app !== 'tasks') {
      await close(page);
    }
  }

  // Simulates the keyboard of a phone, which covers the lower part of the page.
  await page.evaluate(() => {
    // The viewport's own `height` can't be assigned, so a property on the object itself takes its
    // place. Defining it fires no event, which is why `resize` is dispatched by hand.
    Object.defineProperty(visualViewport, 'height', { value: 400 });
    visualViewport!.dispatchEvent(new Event('resize'));
  });
  const name = dialog.getByLabel('Nome Attività');
  // Polls, because the page may move the field some time after the event. 400 is the height that
  // was simulated above.
  await expect.poll(() => name.evaluate((field) => field.getBoundingClientRect().bottom)).toBeLessThan(400);
  await page.keyboard.type('Comprare viti');
  await expect(name).toHaveValue('Comprare viti');
  await messageText(page).fill('Servono domani');
  await close(page);
  await add('tasks', 'Task');
  await expect(name).toHaveValue('Comprare viti');
  // On the first opening the focus went to the name of the task. Now the draft has already filled
  // that name, and the focus is in the text of the message.
  await expect(messageText(page)).toBeFocused();
});

test('sends a message to the chosen context and groups, with e-mail if ticked', async ({
  page,
  service,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  // `place` is the path of buttons to another context, and if it is empty, the context of the page
  // stays chosen. `groups` are the buttons to click, `to` the groups that the request must name.
  // They differ where one button stands for others: 'Seleziona tutto' has to become three groups,
  // 'seleziona solo il mio' only 'Amministratori'. The default of `to` reads `groups`, so `groups`
  // must stay before it in the pattern.
  for (const { from, place = [], groups, to = groups, isElsewhere = false, goesTo, mail = false } of [
    { from: `context/${BOX}`, groups: ['Progetto', 'Membri'], goesTo: BOX },
    {
      from: 'context/1',
      place: ['Commesse', 'Seleziona'],
      groups: ['Seleziona tutto'],
      to: ['Amministratori', 'Membri', 'Ospiti'],
      goesTo: 101,
      mail: true,
    },
    {
      from: '',
      place: ['Casa sul lago', 'PROSSIMO', 'Progetto', 'Interni', 'Seleziona'],
      groups: ['seleziona solo il mio'],
      to: ['Amministratori'],
      goesTo: 211,
    },
    {
      from: `context/${BOX}`,
      place: ['Indietro', 'Casa sul lago', 'PROSSIMO', 'Cantiere', 'Seleziona'],
      groups: ['Chi ha le chiavi'],
      isElsewhere: true,
      goesTo: 202,
    },
  ]) {
    await enter(page, 'anna', from);
    await begin(page);
    await messageText(page).fill('Noce o rovere?');
    if (place.length > 0) {
      await choice(page, 'Nel contesto').click();
      await tap(drawer(page), ...place);
    }
    await choice(page, 'Ai gruppi').click();
    await tap(drawer(page), ...groups, 'Fatto');
    if (mail) {
      await composer(page).getByLabel('Invia questo messaggio anche via email').check();
    }
    await send(page).click();
    // Here the message goes to a context that is not the open one, so its card is looked for only
    // after the button has led to the list of that context, 202.
    if (isElsewhere) {
      await page.getByRole('button', { name: 'VAI ALLA PAGINA' }).click();
      await expect(page).toHaveURL(new RegExp(`/context/${goesTo}/list`));
    }
    // All four cases write the same text, so a page may show more than one such card. `first`
    // keeps the check from failing on that.
    await expect(card(page, 'Noce o rovere?').first()).toBeVisible();

    // The request must contain whole group objects, not just names, so the expected ones are
    // fetched from the service. A name that isn't offered there would leave only `{ selected: true
    // }` and fail the comparison.
    const { groups: offered } = await anna.ask('GET', `context/${goesTo}/groups?active=true`);
    expect((await sentMessages(service)).at(-1)).toEqual({
      action: 'insert-msg',
      objid: goesTo,
      to: to.map((name) => ({ ...offered.find((group: Group) => group.name === name), selected: true })),
      content: 'Noce o rovere?' + (mail ? ' @mail' : ''),
      extracontent: '',
      extradata: { type: '' },
    });
  }
});

test('Tab skips the other people in the chosen groups, whom the arrow keys reach', async ({ page }) => {
  await enter(page, 'anna', `context/${BOX}`);
  await begin(page);
  await choice(page, 'Ai gruppi').click();
  await tap(drawer(page), 'Membri');
  const people = drawer(page).getByRole('listitem').getByRole('link');
  await reach(people.first());
  // The people form a single stop for Tab. The arrow key moves within the list, and the next Tab
  // leaves it for 'Fatto' instead of going to the third person.
  await page.keyboard.press('ArrowDown');
  await expect(people.nth(1)).toBeFocused();
  await page.keyboard.press('Tab');
  await expect(drawer(page).getByRole('button', { name: 'Fatto' })).toBeFocused();
  // On the way back the focus must return to the second person, where it was before, and not to
  // the first.
  await page.keyboard.press('Shift+Tab');
  await expect(people.nth(1)).toBeFocused();
});

test('shows the plan limits that the service reports when it refuses or accepts a message', async ({
  page,
  service,
}) => {
  const insert = { path: 'message/messageUpdate', action: 'insert-msg', times: 1 };
  await enter(page, 'anna', `context/${BOX}`);
  await begin(page);
  await messageText(page).fill('Chi viene?');
  await choice(page, 'Ai gruppi').click();
  await tap(drawer(page), 'Membri');
  // Makes sure that the limit isn't reached at the start. Otherwise the disabled button further
  // down would prove nothing.
  await expect(drawer(page).getByRole('button', { name: 'Seleziona tutto' })).toBeEnabled();
  await tap(drawer(page), 'Fatto');
  // Reports a full plan, as if others had taken the last places meanwhile.
  await page.route('**/place/update', async (route) => {
    // Lets the service answer and changes a single value: with `used_members` equal to
    // `allowed_members`, no place is left. The other values of the box stay as they came.
    const response = await route.fetch();
    const box = await response.json();
    await route.fulfill({ response, json: { ...box, used_members: box.allowed_members } });
  });
  await service.answer({ ...insert, refuse: { error: 'Non ci sono posti', error_code: 601 } });
  await send(page).click();
  await expect(composer(page).getByRole('alert')).toHaveText('Non ci sono posti');
  await choice(page, 'Ai gruppi').click();
  // The same button was enabled before the refusal, so the dialog must have fetched the plan again
  // since the route was set up.
  await expect(drawer(page).getByRole('button', { name: 'Seleziona tutto' })).toBeDisabled();
  await tap(drawer(page), 'Fatto');

  const notification = 'Le email partono domani: per oggi il piano non ne prevede altre.';
  // An accepted message can carry a notification too. It is the third entry here, behind a `null`
  // that the client has to get past. The dialog closes, so the text must appear outside it.
  await service.answer({ ...insert, status: 200, body: [{ id: '1' }, null, { notification }] });
  await send(page).click();
  await expect(composer(page)).toBeHidden();
  await expect(page.getByText(notification)).toBeVisible();
});

test('leaves it to the service who may write, and a refusal to one context leaves the text for another', async ({
  page,
  service,
}) => {
  // The plan of this Oxel has fewer member slots than members.
  await enter(page, 'anna', 'context/1301');
  await begin(page);
  await messageText(page).fill('Chi porta il vino?');
  await choice(page, 'Ai gruppi').click();
  await expect(drawer(page).getByRole('button', { name: 'Seleziona tutto' })).toBeDisabled();
  // A single group can still be chosen although 'Seleziona tutto' is disabled. The limit alone
  // doesn't block sending, and the request goes out for the service to decide.
  await tap(drawer(page), 'Membri', 'Fatto');
  const refusal = { refuse: { error: 'Il piano è al completo', error_code: 601 }, times: 1 };
  await service.answer({ path: 'message/messageUpdate', action: 'insert-msg', ...refusal });
  await send(page).click();
  await expect(composer(page).getByRole('alert')).toHaveText('Il piano è al completo');

  // The user is a guest here.
  await choice(page, 'Stai scrivendo in').click();
  // Only the context and the groups are chosen again after the refusal. The text isn't typed a
  // second time, so the card at the end shows that it was kept.
  await tap(drawer(page), 'Vigna Colle Alto', 'PROSSIMO', 'Cantina', 'Seleziona');
  await choice(page, 'Ai gruppi').click();
  await tap(drawer(page), 'Membri', 'Fatto');
  await send(page).click();
  await page.getByRole('button', { name: 'VAI ALLA PAGINA' }).click();
  await expect(card(page, 'Chi porta il vino?')).toHaveCount(1);
});

test('keeps the text when sending fails, and sends each message exactly once', async ({
  page,
  service,
  signedIn,
}) => {
  // Sends and expects a failure that costs the user nothing: the alert gives the reason, the text
  // is unchanged, and the focus is on the send button, ready for another try.
  const isRefused = async (error: string, content = 'Il noce è finito.') => {
    await send(page).click();
    await expect(composer(page).getByRole('alert')).toContainText(error);
    await expect(messageText(page)).toHaveValue(content);
    await expect(send(page)).toBeFocused();
  };

  await enter(page, 'anna', `context/${BOX}`);
  await begin(page);
  await messageText(page).fill('Il noce è finito.');
  await choice(page, 'Ai gruppi').click();
  await tap(drawer(page), 'Progetto', 'Fatto');
  const insert = { path: 'message/messageUpdate', action: 'insert-msg', times: 1 };
  await service.answer({ ...insert, drop: true });
  await isRefused('Operazione non andata a buon fine');
  await expect(choice(page, 'Ai gruppi')).toContainText('Progetto');
  // The delay keeps the request under way for 300 ms, so that the second click of the double click
  // falls into the time of sending.
  await service.answer({ ...insert, delay: 300 });
  await send(page).dblclick();
  await expect(composer(page)).toBeHidden();
  await expect(card(page, 'Il noce è finito.')).toHaveCount(1);
  // One request was dropped, which counts here although nothing was stored, and one came from the
  // double click. A third would mean that both of its clicks had sent the message.
  expect(await sentMessages(service)).toHaveLength(2);

  // The service stores the message, but its response gets lost.
  await begin(page);
  await messageText(page).fill('Arriva domani.');
  await choice(page, 'Ai gruppi').click();
  await tap(drawer(page), 'Progetto', 'Fatto');
  await service.answer({ ...insert, drop: 'answer' });
  await send(page).click();
  // Unlike after the dropped request, the dialog closes without an alert: the composer has to find
  // out that the message was stored even though no answer came.
  await expect(composer(page)).toBeHidden();
  await expect(card(page, 'Arriva domani.')).toHaveCount(1);
  // Two requests from before and one for this message. A fourth would be a repetition of something
  // the service already has.
  expect(await sentMessages(service)).toHaveLength(3);

  // A second message with the same text is another message. This one doesn't reach the service.
  await begin(page);
  await messageText(page).fill('Arriva domani.');
  await choice(page, 'Ai gruppi').click();
  await tap(drawer(page), 'Progetto', 'Fatto');
  await service.answer({ ...insert, drop: true });
  await isRefused('Operazione non andata a buon fine', 'Arriva domani.');
  // A message with the same text to other groups must not be taken for the one that never reached the service.
  const anna = await signedIn('anna');
  const { groups } = await anna.ask('GET', `context/${BOX}/groups?active=true`);
  // Author, context and text are those of the message that failed, so only the groups in `to` can
  // tell the two apart.
  await anna.update('insert-msg', {
    objid: BOX,
    to: [groups[0]],
    content: 'Arriva domani.',
    extracontent: '',
  });
  await send(page).click();
  await expect(composer(page)).toBeHidden();
  // The three cards are the message whose answer was lost, the one stored directly for another
  // group, and the one sent just now. With two, the composer would have taken the direct one for
  // its own and dropped the last.
  await expect(card(page, 'Arriva domani.')).toHaveCount(3);
});

// `what` completes the title. `next` is the text that the user types over the first one while its
// fate is still unknown; without it the text is left alone.
for (const { what, next } of [
  { what: 'ends the composer when the connection is back', next: undefined },
  { what: 'is never replaced by the next one', next: 'Arriva sabato.' },
]) {
  test(`a message that has arrived without an answer ${what}`, async ({ page, service }) => {
    const text = 'Arriva domani.';
    await enter(page, 'anna', `context/${BOX}`);
    await begin(page);
    await messageText(page).fill(text);
    await choice(page, 'Ai gruppi').click();
    await tap(drawer(page), 'Progetto', 'Membri', 'Fatto');
    // Has to be set up before the click on send. The message does reach the service, but its
    // answer doesn't come back, so the composer reports a failure for something that was stored.
    const reconnect = await breakConnection(page, /message\/messageUpdate/, { action: 'insert-msg' });
    await send(page).click();
    await expect(composer(page).getByRole('alert')).toContainText('Operazione non andata a buon fine');
    if (next) {
      await messageText(page).fill(next);
    }
    await reconnect();
    // Hiding the page and showing it again makes the composer look for the lost message. The
    // connection must be back by then, so `reconnect` comes first.
    await hide(page);
    await hide(page, false);
    if (next) {
      // The alert says that only the first attempt has arrived and quotes its text. The new text
      // stays in the field and is sent as a message of its own.
      await expect(composer(page).getByRole('alert')).toContainText(`solo il primo tentativo: ${text}`);
      await expect(messageText(page)).toHaveValue(next);
      await send(page).click();
    }
    await expect(composer(page)).toBeHidden();
    await expect(card(page, text)).toHaveCount(1);
    // `flat` lets one line serve both cases: without a next text, `[text, []]` becomes `[text]`,
    // and with one the result is both texts in the order of sending.
    expect((await sentMessages(service)).map(({ content }) => content)).toEqual([text, next ?? []].flat());
    await begin(page);
    await expect(messageText(page)).toHaveValue('');
  });
}

for (const isReopened of [false, true]) {
  test(`a message that has arrived after all no longer waits, if its composer was closed while sending${isReopened ? ', and once more after that' : ''}`, async ({
    page,
    service,
  }) => {
    const text = 'Arriva domani.';
    await enter(page, 'anna', `context/${BOX}`);
    await begin(page);
    await messageText(page).fill(text);
    await choice(page, 'Ai gruppi').click();
    await tap(drawer(page), 'Progetto', 'Fatto');
    // Not awaited here, since it is fulfilled only when the dialog closes, further down. It must
    // start while the dialog is visible, or it would be fulfilled at once. It is passed on because
    // the request should still be under way when the composer closes.
    const closed = composer(page).waitFor({ state: 'hidden' });
    const reconnect = await breakConnection(page, /message\/messageUpdate/, { action: 'insert-msg' }, closed);
    await send(page).click();
    await close(page);
    const notice = page.getByRole('listitem').filter({ hasText: 'Il testo ti aspetta' });
    await expect(notice).toContainText(text);
    // Opening the dialog again removes the notice and brings the text back. Closing it a second
    // time must not make the page forget that this message may have arrived.
    if (isReopened) {
      await begin(page);
      await expect(notice).toHaveCount(0);
      await expect(messageText(page)).toHaveValue(text);
      await close(page);
    }
    await reconnect();
    await hide(page);
    await hide(page, false);
    await expect(notice).toHaveCount(0);
    // Polls, because the stored draft may disappear a little later than the notice.
    await expect.poll(() => page.evaluate(() => sessionStorage.getItem('newdraft'))).toBeNull();
    await begin(page);
    await expect(messageText(page)).toHaveValue('');
    expect(await sentMessages(service)).toHaveLength(1);
  });
}

test('an attachment that was taken off stays off, but choosing its kind again brings its words back', async ({
  page,
  service,
}) => {
  await enter(page, 'anna', `context/${BOX}`);
  await begin(page);
  await messageText(page).fill('Leggete qui.');
  await choice(page, 'Ai gruppi').click();
  await tap(drawer(page), 'Progetto', 'Fatto');
  const link = composer(page).getByRole('textbox', { name: 'Link' });
  await tap(composer(page), 'Allega', 'Link');
  await link.fill('www.noce.example');
  // Leaves the form of the link and clicks the last 'Chiudi', which belongs to the attachment,
  // while the first one would close the dialog. An enabled 'Allega' shows that the attachment is
  // gone.
  const takeOff = async () => {
    await tap(composer(page), 'Indietro');
    await composer(page).getByRole('button', { name: 'Chiudi' }).last().click();
    await expect(choice(page, 'Allega')).toBeEnabled();
  };
  await takeOff();
  await tap(composer(page), 'Allega', 'Link');
  await expect(link).toHaveValue('www.noce.example');
  await takeOff();
  await close(page);
  await begin(page);
  await expect(messageText(page)).toHaveValue('Leggete qui.');
  // The draft comes back with its text but without the link, although the address was remembered
  // as long as the dialog was open.
  await expect(link).toHaveCount(0);
  await send(page).click();
  await expect(composer(page)).toBeHidden();
  expect((await sentMessages(service))[0]).toMatchObject({ extracontent: '' });
});

test('a composer that was closed while it was looking for its message leaves the rest to the next one', async ({
  page,
}) => {
  await enter(page, 'anna', `context/${BOX}`);
  await begin(page);
  await messageText(page).fill('Arriva domani.');
  await choice(page, 'Ai gruppi').click();
  await tap(drawer(page), 'Progetto', 'Membri', 'Fatto');
  const reconnect = await breakConnection(page, /message\/messageUpdate/, { action: 'insert-msg' });
  await send(page).click();
  await expect(composer(page).getByRole('alert')).toBeVisible();
  await messageText(page).fill('Arriva sabato.');
  await reconnect();
  // Installed after the failed insert, so it holds only the request by which the composer looks
  // for its message. The search stays unfinished until `find` is called.
  const find = await hold(page, '**/message/messageUpdate', 'get-rel-groups');
  // Starts to listen before the page is shown again, as `waitForRequest` notices only later
  // requests. The method is checked first because a request without a body has no JSON to read
  // `action` from.
  const looking = page.waitForRequest(
    (request) => request.method() === 'POST' && request.postDataJSON().action === 'get-rel-groups',
  );
  await hide(page);
  await hide(page, false);
  await looking;
  await composer(page).getByRole('button', { name: 'Chiudi' }).click();
  await expect(composer(page)).toBeHidden();
  // The answer arrives when the dialog that asked for it is closed. Its result must not get lost:
  // the next dialog has to show the alert about the first attempt and the newer text.
  await find();
  await begin(page);
  await expect(composer(page).getByRole('alert')).toContainText('solo il primo tentativo: Arriva domani.');
  await expect(messageText(page)).toHaveValue('Arriva sabato.');
});

test('after leaving the page while sending, the next message starts empty, or with the text that failed', async ({
  page,
  service,
}) => {
  const sendAndLeave = async () => {
    // The request reaches the service only after the user has left the page.
    const arrive = await hold(page, '**/message/messageUpdate', 'insert-msg');
    await send(page).click();
    await page.goBack();
    await expect(page.getByRole('heading', { name: 'Commesse', level: 1 })).toBeVisible();
    await begin(page);
    await arrive();
  };
  const ear = await Ear.at(page);
  await enter(page, 'anna', 'context/101');
  // Goes on by a link, so that the history has an entry for 'Commesse' to which `goBack` can
  // return.
  await page.getByRole('banner').getByRole('link', { name: 'Ferri Arredi' }).click();
  await expect(page.getByRole('heading', { name: 'Ferri Arredi', level: 1 })).toBeVisible();
  await begin(page);
  await messageText(page).fill('La prima');
  await choice(page, 'Nel contesto').click();
  await tap(drawer(page), 'Commesse', 'Seleziona');
  await choice(page, 'Ai gruppi').click();
  await tap(drawer(page), 'Membri', 'Fatto');

  const insert = { path: 'message/messageUpdate', action: 'insert-msg', times: 1 };
  await service.answer({ ...insert, refuse: { error: 'Non ora' } });
  await sendAndLeave();
  const failure = page.locator('vn-toasts, dialog').getByRole('listitem').filter({ hasText: 'Non ora' });
  // The toast must name the message, the reason and the place where the text is now. The flag `s`
  // lets the dots match across line breaks between these parts.
  await expect(failure).toContainText(/«La prima».*Non ora.*in «Scrivi un messaggio»/s);
  // Other toasts disappear by themselves. The one about a failed message stays until the user closes it.
  await page.clock.runFor(30_000);
  // Closing the toast by keyboard removes the button that has the focus. The text field gets the
  // focus first so that the test can see it return there.
  await messageText(page).focus();
  await failure.getByRole('button', { name: 'Chiudi' }).press('Enter');
  await expect(failure).toHaveCount(0);
  await expect(messageText(page)).toBeFocused();
  await expect(messageText(page)).toHaveValue('La prima');
  await close(page);
  await page.goForward();
  await expect(page.getByRole('heading', { name: 'Ferri Arredi', level: 1 })).toBeVisible();
  await begin(page);
  // Context and groups are chosen again, but the text isn't: 'La prima' comes from the draft of
  // the failed message.
  await choice(page, 'Nel contesto').click();
  await tap(drawer(page), 'Commesse', 'Seleziona');
  await choice(page, 'Ai gruppi').click();
  await tap(drawer(page), 'Membri', 'Fatto');

  // Clears what was heard during the failed attempt, so that the next check refers to the
  // successful one.
  await ear.forget();
  await sendAndLeave();
  await ear.hears('Dashboard, Commesse', 'Messaggio inviato');
  await expect(composer(page).getByRole('progressbar')).toBeHidden();
  await expect(messageText(page)).toHaveValue('');
  await expect(messageText(page)).toBeFocused();
  await expect(card(page, 'La prima')).toHaveCount(1);
  // The refused request counts as well as the accepted one.
  expect(await sentMessages(service)).toHaveLength(2);
});

test('keeps an unsent draft across closing, Back and reload, until it is sent or the user signs out', async ({
  page,
  service,
}) => {
  const link = () => composer(page).getByRole('textbox', { name: 'Link' });
  const name = () => composer(page).getByLabel('Nome');
  const isAllThere = async () => {
    await expect(messageText(page)).toHaveValue('Leggete qui.');
    await expect(link()).toHaveValue('http://www.noce.example');
    await expect(name()).toHaveValue('Il noce');
    await expect(choice(page, 'Ai gruppi')).toContainText('Progetto');
  };
  // `signIn` creates a session of its own, because the test ends it.
  await signIn(page, 'anna');
  // Starts in another context and moves on by a link, so that Back later has a page to go to.
  await page.goto('context/150');
  await page.getByRole('banner').getByRole('link', { name: 'Cucina famiglia Rossi' }).click();
  await expect(page.getByRole('heading', { name: 'Cucina famiglia Rossi', level: 1 })).toBeVisible();
  await begin(page);
  await messageText(page).fill('Leggete qui.');
  await choice(page, 'Ai gruppi').click();
  await tap(drawer(page), 'Progetto', 'Fatto');
  await tap(composer(page), 'Allega', 'Link');
  // 'noce' alone is not accepted as an address: the dialog says so and disables sending until the
  // link is corrected below.
  await link().fill('noce');
  await name().fill('Il noce');
  await expect(composer(page).getByText('Link non valido, per favore controllare')).toBeVisible();
  await expect(send(page)).toBeDisabled();
  await link().fill('www.noce.example');

  // Escape and a click beside the dialog don't close it. Its close button, Back and a reload keep the draft.
  await page.keyboard.press('Escape');
  await page.mouse.click(5, 5);
  await close(page);
  await expect(composer(page)).toBeHidden();
  await begin(page);
  await isAllThere();
  await page.goBack();
  await expect(composer(page)).toBeHidden();
  await page.goForward();
  await expect(page.getByRole('heading', { name: 'Cucina famiglia Rossi', level: 1 })).toBeVisible();
  await begin(page);
  await isAllThere();
  await page.reload();
  await begin(page);
  await isAllThere();

  // The link is sent with an empty `filename` this time, and the card must still offer a link that
  // can be found by name.
  await name().fill('');
  await send(page).click();
  await expect(composer(page)).toBeHidden();
  await expect(card(page, 'Leggete qui.').getByRole('link', { name: 'noce' })).toHaveAttribute(
    'href',
    'http://www.noce.example/',
  );
  expect((await sentMessages(service)).at(-1)).toMatchObject({
    extracontent: 'files',
    extradata: { type: 'weblink', content: 'files', link: 'http://www.noce.example', filename: '' },
  });

  // The draft is opened in another context: the text stays, but the groups have to be chosen again.
  await begin(page);
  await messageText(page).fill('Solo per me');
  await choice(page, 'Ai gruppi').click();
  await tap(drawer(page), 'Progetto', 'Fatto');
  await close(page);
  await page.getByRole('banner').getByRole('link', { name: 'Commesse' }).click();
  await expect(page.getByRole('heading', { name: 'Commesse', level: 1 })).toBeVisible();
  await begin(page);
  await expect(messageText(page)).toHaveValue('Solo per me');
  await expect(choice(page, 'Nel contesto')).toContainText('Commesse');
  await expect(choice(page, 'Ai gruppi')).toContainText('Scegli Gruppi');
  await close(page);
  await signOutAndLose(page);
  await expect(page.getByLabel(/password/i)).toBeVisible();
  // Session storage lasts as long as the tab, so signing out has to remove the draft, or the next
  // user of the tab would find it.
  expect(await page.evaluate(() => sessionStorage.getItem('newdraft'))).toBeNull();
});

test('on a phone, a toast above the tab row confirms a message that was sent while another app is open', async ({
  page,
}) => {
  await page.setViewportSize({ width: 390, height: 844 });
  await enter(page, 'anna', `context/${BOX}/notes`);
  await page.getByRole('button', { name: 'Crea', exact: true }).click();
  await page.getByRole('button', { name: 'Scrivi un Messaggio' }).click();
  await messageText(page).fill('Pranzo a mezzogiorno?');
  await choice(page, 'Ai gruppi').click();
  await tap(drawer(page), 'Membri', 'Fatto');
  await send(page).click();
  const toast = page.locator('vn-toasts li');
  await expect(toast).toContainText('Messaggio inviato');
  // The toast covers neither the search at the top of the page nor the tab row at the bottom.
  const { y, height } = (await toast.boundingBox())!;
  expect(y).toBeGreaterThan(600);
  expect(y + height).toBeLessThan((await page.locator('vn-app-list-row').boundingBox())!.y);
});

test("opening the attachment menu doesn't move the text, and its last line stays visible", async ({
  page,
}) => {
  const lines = Array.from({ length: 40 }, (_, line) => `Riga ${line}`).join('\n');
  await enter(page, 'anna', `context/${BOX}?message=true`);
  for (const width of [1440, 390]) {
    await page.setViewportSize({ width, height: 844 });
    await begin(page);
    await messageText(page).fill(lines);
    const before = await messageText(page).boundingBox();
    await tap(composer(page), 'Allega');
    await expect(composer(page).getByRole('button', { name: 'Immagini' })).toBeFocused();
    // Compares only the position. The height is left open, because the field may shrink to make
    // room for the menu.
    expect(await messageText(page).boundingBox()).toMatchObject({ x: before!.x, y: before!.y });
    // The pixels of text below the visible part: 0 when the field is scrolled to its end. The
    // check allows a little more, since `scrollTop` can be a fraction while the other two are
    // rounded.
    const hidden = await messageText(page).evaluate(
      (text) => text.scrollHeight - text.scrollTop - text.clientHeight,
    );
    expect(hidden).toBeLessThan(2);
    await close(page);
    await expect(composer(page)).toBeHidden();
  }
});

test("keeps text and send button visible above a phone's keyboard", async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 844 });
  await enter(page, 'anna', 'context/105?message=true');
  await begin(page);
  await choice(page, 'Ai gruppi').click();
  await tap(drawer(page), 'Seleziona tutto', 'Fatto');
  // All 18 groups are chosen, but the button shows only one line of them.
  await expect(choice(page, 'Ai gruppi').getByText(/^\+\d+$/)).toBeVisible();
  await messageText(page).click();
  await page.setViewportSize({ width: 390, height: 380 });
  // A ratio of 1 demands that the whole element is visible in the 380 pixels that are left, not
  // just an edge of it.
  await expect(messageText(page)).toBeInViewport({ ratio: 1 });
  await expect(send(page)).toBeInViewport({ ratio: 1 });
});
