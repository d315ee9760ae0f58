/*
 * Tests the question that protects unsent texts when a user signs out, in the same window, in
 * another one and across duplicated tabs. `unsent` lists texts at rest and `underWay` requests
 * still running, each with what the question says about it, and tests are made from both lists.
 * Most tests write something, sign out and compare the question, with texts of other windows
 * marked as such. `hold` keeps a request running for as long as a test needs it. The last tests
 * follow drafts that several tabs share, where a message sent from one tab must not remain as a
 * draft in another.
 */
import type { Page } from '@playwright/test';

import { button, compose, composer, messageText, startWriting } from './composing';
import { chooseFromMenu } from './deeds/steps';
import {
  addressOf,
  breakConnection,
  dialog,
  enter,
  expect,
  follow,
  hold,
  leaveWindow,
  signIn,
  signOut,
  submitLogin,
  test,
} from './fixtures';

const BOX = 'context/110';
const TEXT = 'Porto io il furgone';
const question = (page: Page) => page.getByRole('alertdialog', { name: 'Modifiche non salvate' });
const answer = (page: Page, name: string) => question(page).getByRole('button', { name }).click();
const cardField = (page: Page) => page.locator('vn-message textarea');

const send = (page: Page) => composer(page).getByRole('button', { name: 'INVIA' }).click();

async function writeDraft(page: Page): Promise<void> {
  await startWriting(page);
  await messageText(page).fill(TEXT);
  // Closing without sending is what turns the text into a stored draft.
  await composer(page).getByRole('button', { name: 'Chiudi' }).first().click();
}

/** Unsent texts, with the way to write and to find them. */
const unsent = [
  {
    what: 'a reply',
    told: `Risposta: «${TEXT}»`,
    address: BOX,
    write: async (page: Page) => {
      await page.locator('vn-message').first().getByRole('button', { name: 'Rispondi' }).click();
      await cardField(page).fill(TEXT);
    },
    find: async (page: Page) => expect(cardField(page)).toHaveValue(TEXT),
  },
  {
    what: 'an edited message',
    told: `Messaggio modificato: «${TEXT}»`,
    address: BOX,
    write: async (page: Page) => {
      await chooseFromMenu(page, 'vn-message', 'Anna Ferri', 'Modifica');
      await cardField(page).fill(TEXT);
    },
    find: async (page: Page) => expect(cardField(page)).toHaveValue(TEXT),
  },
  {
    what: 'a draft',
    told: `Messaggio: «${TEXT}»`,
    address: BOX,
    write: writeDraft,
    find: async (page: Page) => {
      await startWriting(page);
      await expect(messageText(page)).toHaveValue(TEXT);
      // Closes the composer again, so that the test can sign out a second time from the page
      // behind it.
      await composer(page).getByRole('button', { name: 'Chiudi' }).first().click();
    },
  },
  {
    what: 'an open form',
    told: 'Modifiche non salvate: «Anna Ferri»',
    address: 'service-provider/new',
    // The field is in the second step of the form.
    write: async (page: Page) => {
      await page.getByRole('button', { name: 'Prossimo' }).click();
      await page.getByLabel('Sito web').fill(TEXT);
    },
    find: async (page: Page) => expect(page.getByLabel('Sito web')).toHaveValue(TEXT),
  },
];

for (const { what, told, address, write, find } of unsent) {
  test(`asks before signing out deletes ${what}`, async ({ page }) => {
    await enter(page, 'anna', address);
    await write(page);
    await signOut(page);
    await expect(question(page)).toContainText(told);
    await answer(page, 'Resta qui');
    await find(page);

    // Having stayed once must not silence the question: the text is still there, so it comes
    // again.
    await signOut(page);
    await answer(page, 'Esci');
    await expect(page.getByLabel(/password/i)).toBeVisible();
    await expect(question(page)).toHaveCount(0);
    // The text must be gone from both storages, or the next user of this browser could still find
    // it.
    const stored = await page.evaluate(() => JSON.stringify([{ ...sessionStorage }, { ...localStorage }]));
    expect(stored).not.toContain(TEXT);
  });
}

test('the question before signing out gives way if the user goes back instead', async ({ page }) => {
  await enter(page, 'anna', BOX);
  await follow(page, 'service-provider/new');
  // Tests pick entries of `unsent` by their position: 0 is the reply, 1 the edited message, 2 the
  // draft and 3 the form. Add new entries at the end.
  await unsent[3].write(page);
  // The first step belongs to the same form.
  await page.goBack();
  await signOut(page);
  await expect(question(page)).toContainText('Se esci ora');
  // Now the user leaves the form instead of signing out. The question about closing has to replace
  // the open one, as two at once would fail the check.
  await page.goBack();
  await expect(question(page)).toContainText('Se chiudi ora');
  await answer(page, 'Scarta le modifiche');
  await expect(page.getByRole('heading', { name: 'Cucina famiglia Rossi' })).toBeVisible();
  await expect(question(page)).toHaveCount(0);
});

test('the URL for signing out asks about a stored draft, too, and whoever stays gets to the home page', async ({
  page,
  context,
}) => {
  await enter(page, 'anna', BOX);
  await writeDraft(page);
  await page.clock.install();
  await page.goto('logout');
  await expect(question(page)).toContainText(unsent[2].told);
  // The question may stay open for longer than half a minute. The page must not take this for a
  // failed start.
  await page.clock.runFor(31_000);
  await expect(page.getByText('Vontrel non si è avviato')).toBeHidden();
  await answer(page, 'Resta qui');
  await expect(page.getByRole('heading', { name: 'Ciao, Anna' })).toBeVisible();
  // The address must no longer be the one for signing out, or a reload would ask again.
  expect(new URL(page.url()).pathname).toBe('/app/');
  await unsent[2].find(page);

  // A new tab has had no user yet.
  const other = await context.newPage();
  // The new tab has nothing unsent of its own. It names the draft because the first window is
  // still open, and therefore says where the draft is.
  await leaveWindow(page);
  await other.goto('logout');
  await expect(question(other)).toContainText(`${unsent[2].told} (in un'altra finestra)`);
});

test('the URL for signing out shows nobody what a former user of the tab has written', async ({ page }) => {
  await signIn(page, 'anna');
  await page.goto(BOX);
  await writeDraft(page);
  // This page of the tab can't notice that somebody else signs in.
  await page.goto('settings.js');
  const other = await page.context().newPage();
  await other.goto('');
  await signOut(other);
  await expect(other.getByLabel(/password/i)).toBeVisible();
  await signIn(other, 'bruno');
  // The session storage belongs to the tab and has survived the visit to the script, so Anna's
  // draft is still in it while Bruno is the user.
  await page.goto('logout');
  // Waits for either outcome. Counting questions right away would succeed before the page has
  // decided whether to ask.
  await expect(page.getByLabel(/password/i).or(question(page))).toBeVisible();
  await expect(question(page)).toHaveCount(0);
});

test('one question names all unsent texts, also those of another window', async ({ page, context }) => {
  await enter(page, 'anna', BOX);
  await writeDraft(page);
  await unsent[0].write(page);
  const other = await context.newPage();
  await other.goto(BOX);
  await leaveWindow(page);
  // Some browsers never tell a window that it has the focus.
  await signOut(page);
  await expect(question(page)).toContainText(unsent[0].told);
  // Splitting gives two pieces only if the text occurs exactly once. The window must not list its
  // own text a second time as that of another window.
  expect((await question(page).innerText()).split(unsent[0].told)).toHaveLength(2);
  await answer(page, 'Resta qui');
  // The second window now has a text of its own, which is named without a remark, and the two
  // texts of the first window follow with one.
  await unsent[1].write(other);
  await signOut(other);
  for (const line of [
    unsent[1].told,
    `${unsent[0].told} (in un'altra finestra)`,
    `${unsent[2].told} (in un'altra finestra)`,
  ]) {
    await expect(question(other)).toContainText(line);
  }
  await answer(other, 'Esci');
  await expect(other.getByLabel(/password/i)).toBeVisible();
  await expect(question(other)).toHaveCount(0);
});

/** What a window can be doing while the user signs out in another one. `left` is still unsent after that. */
const underWay = [
  {
    what: 'a form that is being saved',
    told: 'Modifiche non salvate: «Posatori»',
    request: ['**/group/update', 'create'],
    begin: saveGroup,
    isOver: async (page: Page) => expect(dialog(page)).toHaveCount(0),
  },
  {
    what: 'a form whose save fails',
    told: 'Modifiche non salvate: «Posatori»',
    request: ['**/group/update', 'create'],
    refused: 'group/update',
    begin: saveGroup,
    isOver: async (page: Page) => expect(dialog(page).getByRole('alert')).toHaveText('Non ora'),
    left: 'Modifiche non salvate: «Posatori»',
  },
  {
    what: 'a message that is being sent',
    told: `Messaggio: «${TEXT}»`,
    request: ['**/message/messageUpdate', 'insert-msg'],
    begin: async (page: Page) => {
      await compose(page, TEXT, 'Membri');
      await send(page);
    },
    isOver: async (page: Page) => expect(dialog(page)).toHaveCount(0),
  },
  {
    what: 'a file that is being uploaded',
    told: 'Caricamento non terminato: «Porte.pdf»',
    request: [/storage.*Porte/],
    begin: async (page: Page) => {
      await compose(page, TEXT, 'Membri');
      await button(page, 'Allega').click();
      await button(page, 'File').click();
      const file = { name: 'Porte.pdf', mimeType: 'application/pdf', buffer: Buffer.from('Porte') };
      await composer(page).locator('input[type=file]').setInputFiles(file);
    },
    // The button becomes usable when the upload is over. The message is still unsent then, which
    // is why `left` names it and no longer the file.
    isOver: async (page: Page) => expect(button(page, 'INVIA')).toBeEnabled(),
    left: `Messaggio: «${TEXT}»`,
  },
];

/**
 * A function declaration can be used before its line, and the list above depends on that.
 */
async function saveGroup(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Nuovo Gruppo' }).click();
  await dialog(page).getByLabel('Nome').fill('Posatori');
  await dialog(page).getByLabel('Descrizione').fill('Chi posa il parquet');
  await dialog(page).getByRole('button', { name: 'Salva' }).click();
}

for (const { what, told, request, refused, begin, isOver, left } of underWay) {
  test(`asks about ${what} in another window, as long as signing out would break it`, async ({
    page,
    service,
  }) => {
    await enter(page, 'anna', `${BOX}/group`);
    await expect(page.getByRole('button', { name: 'Nuovo Gruppo' })).toBeVisible();
    const other = await page.context().newPage();
    await other.goto(BOX);
    await leaveWindow(page);
    if (refused) {
      // Has to be set before `begin`, which sends the request that is to be refused.
      await service.answer({ path: refused, refuse: { error: 'Non ora' }, times: 1 });
    }
    const [address, action] = request;
    // Catches the request before it is made and keeps it without an answer until `end`. Where one
    // address serves several actions, the second value picks the right one.
    const end = await hold(page, address, action as string | undefined);
    await begin(page);
    await signOut(other);
    await expect(question(other)).toContainText(`${told} (in un'altra finestra)`);
    await answer(other, 'Resta qui');
    await end();
    // Waits until the first window has dealt with the answer. Signing out earlier could still find
    // the work under way.
    await isOver(page);
    await signOut(other);
    // Without `left`, everything has been saved or sent, so signing out leads to the login form
    // without a question.
    if (left) {
      // Includes the end of the sentence before the list, so `left` must be the first entry: the
      // finished request may not come before it.
      await expect(question(other)).toContainText(`andranno persi:\n• ${left} (in un'altra finestra)`);
      await answer(other, 'Esci');
    }
    await expect(other.getByLabel(/password/i)).toBeVisible();
    await expect(question(other)).toHaveCount(0);
  });
}

test('asks once if the user presses again while a form is being saved, and not at all after going elsewhere', async ({
  page,
}) => {
  await page.clock.install();
  await enter(page, 'anna', `${BOX}/group`);
  const end = await hold(page, '**/group/update', 'create');
  await saveGroup(page);
  // The form is closed while its save is still running, so only the unanswered request is left to
  // ask about.
  await dialog(page).getByRole('button', { name: 'Chiudi' }).first().click();
  await signOut(page);
  await signOut(page);
  // Gives a delayed question of either press the time to appear. Both together must bring just
  // one.
  await page.clock.runFor(5000);
  await expect(question(page)).toHaveCount(1);
  await answer(page, 'Resta qui');
  await expect(question(page)).toHaveCount(0);

  // This time the user goes to another page before the question is there. Neither the passing time
  // nor the end of the save may bring it up later.
  await signOut(page);
  await follow(page, 'context/101');
  await page.getByRole('heading', { name: 'Commesse' }).waitFor();
  await page.clock.runFor(5000);
  await end();
  // A question would prevent this.
  await startWriting(page);
  await expect(messageText(page)).toBeFocused();
});

test("doesn't ask about the texts of somebody else, in a window that hasn't noticed the end of their session", async ({
  page,
}) => {
  // Browsers tell a frozen window only later what others have stored.
  await page.addInitScript(() =>
    addEventListener('storage', (event) => event.stopImmediatePropagation(), { capture: true }),
  );
  await signIn(page, 'anna');
  await page.goto(BOX);
  await writeDraft(page);
  await leaveWindow(page);
  const other = await page.context().newPage();
  await other.goto('');
  // Ends the session without signing out, so that Bruno can sign in while the first window still
  // has Anna's draft and, as it gets no storage events, doesn't know of the change.
  await other.evaluate(() => localStorage.removeItem('cached_user'));
  await signIn(other, 'bruno');
  await signOut(other);
  await expect(other.getByLabel(/password/i)).toBeVisible();
  // The windows of an origin share their locks, so this counts those of both. Exactly one must
  // still be held after the second window has signed out.
  expect(await page.evaluate(async () => (await navigator.locks.query()).held)).toHaveLength(1);
});

/** Opens another tab with the same draft: the browser copies the session storage when a user duplicates a tab. */
async function duplicate(page: Page): Promise<Page> {
  const draft = await page.evaluate(() => sessionStorage['newdraft']);
  const copy = await page.context().newPage();
  await copy.goto(BOX);
  // Session storage belongs to an origin, so the page must be open before it can be written. The
  // draft is in place before anybody opens the composer of the copy.
  await copy.evaluate((text) => (sessionStorage['newdraft'] = text), draft);
  return copy;
}

async function chooseMembers(page: Page): Promise<void> {
  await composer(page).getByRole('button', { name: 'Ai gruppi' }).click();
  for (const name of ['Membri', 'Fatto']) {
    await composer(page).getByRole('dialog').getByRole('button', { name, exact: true }).click();
  }
}

const sentElsewhere = 'Questo messaggio è già stato inviato';

for (const { what, sent, isOver } of [
  { what: 'no longer offers a draft that was sent', sent: TEXT, isOver: true },
  { what: 'keeps its draft if other words were sent', sent: 'Piove, restiamo a casa', isOver: false },
]) {
  test(`a duplicated tab ${what} from the first one`, async ({ page }) => {
    await enter(page, 'anna', BOX);
    await writeDraft(page);
    // The two copies differ in time: `late` opens its composer before the message is sent, and
    // `copy` only after that.
    const [copy, late] = [await duplicate(page), await duplicate(page)];
    await startWriting(late);
    await expect(messageText(late)).toHaveValue(TEXT);
    await chooseMembers(late);
    await startWriting(page);
    await messageText(page).fill(sent);
    await chooseMembers(page);
    await send(page);
    await expect(dialog(page)).toHaveCount(0);

    await startWriting(copy);
    // If the same words were sent, the stored draft is recognised and the field starts empty.
    // Other words say nothing about this draft, so it stays.
    await expect(messageText(copy)).toHaveValue(isOver ? '' : TEXT);
    // A composer that is already open keeps its text, so the check happens on sending. If the
    // words are the same, the message is held back with a hint and the composer stays open;
    // otherwise it is sent and the composer closes.
    await send(late);
    await expect(composer(late).getByText(sentElsewhere)).toHaveCount(isOver ? 1 : 0);
    await expect(composer(late)).toHaveCount(isOver ? 1 : 0);
    // One message in both cases: from the first tab if it sent the draft, or from `late` if the
    // first tab sent other words.
    await expect(page.locator('vn-message').filter({ hasText: TEXT })).toHaveCount(1);
  });
}

test("doesn't ask about a draft that was sent from a duplicated tab", async ({ page }) => {
  await enter(page, 'anna', BOX);
  await writeDraft(page);
  const copy = await duplicate(page);
  // The first tab stays open with its copy of the draft, so it could still report it when the
  // other one signs out.
  await leaveWindow(page);
  await startWriting(copy);
  await chooseMembers(copy);
  await send(copy);
  await expect(dialog(copy)).toHaveCount(0);
  await signOut(copy);
  await expect(copy.getByLabel(/password/i)).toBeVisible();
});

test('a duplicated tab no longer offers a draft that has arrived, although it was corrected after that', async ({
  page,
}) => {
  await enter(page, 'anna', BOX);
  await writeDraft(page);
  const copy = await duplicate(page);
  await startWriting(page);
  await chooseMembers(page);
  // The service gets the message, but the sender sees an error. For the user it looks unsent,
  // although it has arrived.
  const repair = await breakConnection(page, addressOf('message/messageUpdate'), { action: 'insert-msg' });
  await send(page);
  await expect(composer(page).getByRole('alert')).toBeVisible();
  await repair();
  await messageText(page).fill('Porto io il camion');
  // The first attempt stays known after a reload.
  await page.reload();
  await startWriting(page);
  await expect(messageText(page)).toHaveValue('Porto io il camion');
  await send(page);
  await expect(dialog(page)).toHaveCount(0);
  // The copy still has the first wording, not the corrected one. Its field is empty only if the
  // failed attempt is remembered along with the later message.
  await startWriting(copy);
  await expect(messageText(copy)).toHaveValue('');
});

for (const { arrives, next } of [
  { arrives: 'before the session expires', next: 'anna' },
  { arrives: 'after the same user has signed in again', next: 'anna' },
  { arrives: 'after another user has signed in', next: 'bruno' },
]) {
  test(`a message leaves no draft in any tab if it arrives ${arrives}`, async ({ page, service }) => {
    await signIn(page, 'anna');
    await page.goto(BOX);
    await writeDraft(page);
    const copy = await duplicate(page);
    await startWriting(page);
    await chooseMembers(page);
    // Resolves as soon as the service has handled the message, with a function that passes the
    // response on to the page. Between the two, the message has arrived but the sender doesn't
    // know it, and the test decides how long that lasts.
    const sent = new Promise<() => Promise<void>>((resolve) => {
      void page.route(addressOf('message/messageUpdate'), async (route) => {
        // The same address serves other actions, which go on to the next handler.
        if (route.request().postDataJSON().action !== 'insert-msg') {
          return route.fallback();
        }
        const response = await route.fetch();
        resolve(() => route.fulfill({ response }));
      });
    });
    await send(page);
    const answer = await sent;
    const isEarly = arrives.startsWith('before');
    if (isEarly) {
      await answer();
      await expect(dialog(page)).toHaveCount(0);
    }
    // A single 401 for the groups of another box ends the session in the client. The message and
    // the draft belong to the box before it.
    await service.answer({ path: 'context/101/groups', status: 401, times: 1 });
    await follow(page, 'context/101/group');
    await submitLogin(page, next);
    await page.getByRole('banner').getByText(new RegExp(next, 'i')).waitFor();
    await follow(page, BOX);
    // Until this box is open, the button belongs to the page that is being left, and does nothing.
    await page.getByRole('heading', { name: 'Cucina famiglia Rossi' }).waitFor();
    await startWriting(page);
    await expect(composer(page)).toBeVisible();
    // Here the response comes when the composer is already open again, possibly for another user.
    // It must still clear the draft.
    if (!isEarly) {
      await answer();
    }
    // Loads the copy again, so that its composer starts from what is stored in this tab and what
    // the tabs know of each other.
    await copy.goto(BOX);
    await startWriting(copy);
    for (const tab of [page, copy]) {
      await expect(messageText(tab)).toBeFocused();
      await expect(messageText(tab)).toHaveValue('');
    }
  });
}
