/*
 * Checks the message panel from two sides: pages opened by signed-in users, and callers that
 * write, reply or ask without a page. A test typically opens a context in the page, lets a caller
 * write, and waits for what the page shows. Where the outcome depends on which answer comes first,
 * responses are held back and released in a chosen order. Such a hold has to be in place before
 * the click or navigation that triggers the request.
 */
import { Page } from '@playwright/test';

import { Caller, test } from './callers';
import { Ear } from './ear';
import { enter, expect, follow, hold, press, signIn, signOut, submitLogin } from './fixtures';
import { banner, card, cards, listen, panel } from './message-panel';

/**
 * Id of the context "Cucina famiglia Rossi", which lies in "Commesse" in "Ferri Arredi". Anna and Bruno are members,
 * Carla isn't.
 */
const BOX = 110;

/**
 * Sits in the page's header landmark and is separate from the imported `banner`, which a test
 * clicks to bring in the waiting messages. The two can differ: a reply shows this one and leaves
 * the other absent, so they are checked apart.
 */
const badge = (page: Page) => page.getByRole('banner').getByText('Nuovi messaggi');

const write = (author: Caller, content: string, objid = BOX) => author.write(objid, content);

test('new messages and replies reach the other user at once, without duplicates', async ({
  page: anna,
  elsewhere: brunosPage,
  signedIn,
}) => {
  const bruno = await signedIn('bruno');
  await listen(anna, 'anna', `context/${BOX}`);
  // Bruno's page is at context 1 while the message goes to 110, so his list has to take in
  // messages of another context.
  await listen(brunosPage, 'bruno', 'context/1');

  await write(bruno, 'Il piano è arrivato.');
  // Users see their own messages at once; those of others are announced by a button.
  await expect(card(brunosPage, 'Il piano è arrivato.')).toHaveCount(1, { timeout: 1000 });
  // The limit of one second belongs to what is tested: a message that arrives later fails. The
  // absence on the next line has meaning only after this wait, since a count of 0 would also pass
  // before the news had reached the page.
  await expect(badge(anna)).toBeVisible({ timeout: 1000 });
  await expect(card(anna, 'Il piano è arrivato.')).toHaveCount(0);
  await banner(anna).click();
  await expect(cards(anna).first()).toContainText('Il piano è arrivato.');
  await expect(badge(anna)).toBeHidden();
  await expect(banner(anna)).toBeHidden();

  await cards(anna).first().getByRole('button', { name: 'Rispondi' }).click();
  await anna.getByPlaceholder('Rispondi...').fill('Evviva!\nLo monto domani.');
  await anna.getByRole('button', { name: 'Invia' }).click();
  // Anna's page could learn of the reply twice, from its own request and from the live channel, so
  // the count must be exactly 1 there as well as in Bruno's page.
  for (const page of [anna, brunosPage]) {
    await expect(card(page, 'Il piano è arrivato.').getByText('Lo monto domani.')).toHaveCount(1, {
      timeout: 1000,
    });
  }
  await expect(banner(anna)).toBeHidden();

  // The author can see who else has read the message.
  const viewers = card(brunosPage, 'Il piano è arrivato.').getByRole('button', { name: 'Visto da' });
  await viewers.click();
  await expect(brunosPage.getByRole('dialog').getByRole('listitem')).toHaveText([/Anna/]);
  await brunosPage.keyboard.press('Escape');
  await expect(viewers).toHaveText('Visto da 1');
});

test('replies appear with their message; a button offers those that come later, so that nothing moves', async ({
  page,
  signedIn,
}) => {
  const bruno = await signedIn('bruno');
  await write(bruno, 'Chi ha il metro?');
  const [{ id }] = await bruno.ask('GET', `context/${BOX}/messages?per_page=1`);
  await bruno.update('reply-msg', { msgid: id, content: 'È nel furgone.' });
  const question = card(page, 'Chi ha il metro?');
  const reply = question.getByRole('listitem').filter({ hasText: 'È nel furgone.' });
  const offer = question.getByRole('button', { name: '1 risposta' });
  await enter(page, 'anna', `context/${BOX}`);
  await expect(reply).toBeVisible();
  await expect(offer).toHaveCount(0);

  let release = () => undefined as void;
  const released = new Promise<void>((resolve) => (release = resolve));
  // Set before the reload, so that the lookup of replies is caught from the start. Once released,
  // the promise stays resolved and later requests pass without delay.
  await page.route('**/message/messageUpdate', async (route) => {
    await released;
    await route.continue();
  });
  await page.reload();
  await expect(cards(page).nth(1)).toBeVisible();
  // Measured while the replies are still held back. If they were inserted into the first card on
  // arrival, it would grow and push this second card down, and the comparison after the release
  // would fail.
  const next = await cards(page).nth(1).boundingBox();
  release();
  await expect(offer).toBeVisible();
  expect(await cards(page).nth(1).boundingBox()).toEqual(next);
  await offer.click();
  await expect(reply).toBeFocused();
  await expect(offer).toHaveCount(0);
});

test("one's own reply stays visible until the replies are loaded again, and is never shown twice", async ({
  page,
  signedIn,
}) => {
  const bruno = await signedIn('bruno');
  await write(bruno, 'Chi ha il metro?');
  await listen(page, 'anna', `context/${BOX}`);
  const question = card(page, 'Chi ha il metro?');
  const reply = question.getByRole('button', { name: 'Rispondi' });
  const mine = question.getByText('È da me.');
  // Opens the form, and returns only when its lookup is answered. The wait is registered before
  // the click because `waitForResponse` doesn't see earlier responses. Without awaiting it, a hold
  // on `get-replies` set right afterwards could catch this lookup instead of the one that follows
  // the sending.
  const begin = async () => {
    // The form first looks up the replies, so that it never sends one twice.
    const known = page.waitForResponse(/messageUpdate/);
    await reply.click();
    await question.getByRole('textbox').fill('È da me.');
    await known;
  };
  const send = question.getByRole('button', { name: 'Invia' });

  await begin();
  const repliesArrive = await hold(page, '**/message/messageUpdate', 'get-replies');
  await send.click();
  await expect(reply).toBeFocused();
  await expect(mine).toHaveCount(1);
  // Without a loaded list, the single text counted above must be the copy that the page keeps by
  // itself. It has to stay until the loaded replies take its place.
  await expect(question.getByRole('list', { name: '1 risposta' })).toHaveCount(0);

  // The first one is loaded while the user is sending the same once more.
  await begin();
  // Holds the answer to the second sending while the first reply is loaded. The loaded one must
  // replace its local copy, so the count stays 1. When the second is confirmed it becomes 2, one
  // loaded and one local, and it stays 2 once both are loaded.
  const secondArrives = await hold(page, '**/message/messageUpdate', 'reply-msg');
  await send.click();
  await repliesArrive();
  await expect(question.getByRole('list', { name: '1 risposta' })).toContainText('È da me.');
  await expect(mine).toHaveCount(1);
  const bothArrive = await hold(page, '**/message/messageUpdate', 'get-replies');
  await secondArrives();
  await expect(reply).toBeFocused();
  await expect(mine).toHaveCount(2);
  await bothArrive();
  await expect(question.getByRole('list', { name: '2 risposte' })).toBeVisible();
  await expect(mine).toHaveCount(2);

  // The live channel tells about the third one before its own request is answered.
  await begin();
  let answer = () => undefined as void;
  const answered = new Promise<void>((resolve) => (answer = resolve));
  await page.route('**/message/messageUpdate', async (route) => {
    // `fetch` passes the request on at once, so the service can store the reply and announce it;
    // only the answer to the page waits. Holding back the request itself, as the previous test
    // does, would leave nothing to announce.
    const response = await route.fetch();
    if (route.request().postDataJSON().action === 'reply-msg') {
      await answered;
    }
    await route.fulfill({ response });
  });
  await send.click();
  await expect(question.getByRole('list', { name: '3 risposte' })).toBeVisible();
  const allArrive = await hold(page, '**/message/messageUpdate', 'get-replies');
  answer();
  await expect(reply).toBeFocused();
  // The reply is already known from the live channel, so the late confirmation must not add a
  // local copy: 3, not 4.
  await expect(mine).toHaveCount(3);
  await allArrive();
});

test('a reply that fails out of sight says so, and where it waits, without disturbing who is typing', async ({
  page,
  service,
}) => {
  await enter(page, 'anna', `context/${BOX}`);
  const first = cards(page).first();
  const failure = page.locator('vn-toasts').getByRole('listitem');
  await first.getByRole('button', { name: 'Rispondi' }).click();
  await first.getByRole('textbox').fill('Lo porto io, domattina');
  await service.answer({ path: 'message/messageUpdate', action: 'reply-msg', refuse: { error: 'Non ora' } });
  const send = async () => {
    const arrive = await hold(page, '**/message/messageUpdate', 'reply-msg');
    await first.getByRole('button', { name: 'Invia' }).click();
    return arrive;
  };
  const answer = await send();
  await follow(page, 'context/2');
  await expect(page.getByRole('heading', { name: 'Casa sul lago', level: 1 })).toBeVisible();
  const search = page.getByRole('combobox', { name: 'Cerca messaggi' });
  await search.pressSequentially('il ');
  await answer();
  // Sixteen characters at 50 ms each take about 0.8 s, which lets the notice appear while typing
  // goes on. If it took the focus, letters would be missing from the value checked next.
  await search.pressSequentially('metro e la scala', { delay: 50 });
  await expect(search).toHaveValue('il metro e la scala');
  await expect(failure).toContainText(
    /Risposta: «Lo porto io, domattina»\s*Non ora\s*Il testo ti aspetta sotto il messaggio di .*, Cucina famiglia Rossi\./,
  );
  await failure.getByRole('button', { name: 'Chiudi' }).click();
  await page.goBack();
  await expect(first.getByRole('textbox')).toHaveValue('Lo porto io, domattina');
  await expect(first.getByRole('alert')).toHaveText('Non ora');

  // The card keeps the focus, and so stays in the page, however far it is scrolled away.
  const answerAgain = await send();
  await panel(page).locator('vn-message-rows').hover();
  await page.mouse.wheel(0, 5000);
  await expect(first.getByRole('textbox')).not.toBeInViewport();
  await answerAgain();
  await expect(failure).toContainText('Lo porto io, domattina');
});

test('on a phone, the link to the messages announces new ones until it is opened', async ({
  page,
  signedIn,
}) => {
  const bruno = await signedIn('bruno');
  const tabs = page.getByRole('navigation', { name: 'App' });
  const messages = tabs.getByRole('link', { name: 'Messaggi' });
  await page.setViewportSize({ width: 390, height: 844 });
  await listen(page, 'anna', `context/${BOX}?message=true`);
  for (const { box, text } of [
    { box: BOX, text: 'Chi ha la scala?' },
    { box: 1, text: 'Domani si chiude alle tre.' },
  ]) {
    await tabs.getByRole('link', { name: 'Dashboard' }).click();
    // A string must match the whole accessible name here, so a leftover notice would fail. The
    // locator itself compares by substring and finds the link under both names.
    await expect(messages).toHaveAccessibleName('Messaggi');
    await write(bruno, text, box);
    await expect(messages).toHaveAccessibleName('Messaggi nuovi messaggi');
    await messages.click();
    await expect(card(page, text)).toHaveCount(box === BOX ? 1 : 0);
    await expect(messages).toHaveAccessibleName('Messaggi');
  }
});

test("a reply isn't announced as a new message in the list", async ({ page, signedIn, service }) => {
  const bruno = await signedIn('bruno');
  const [{ id }] = await bruno.ask('GET', `context/${BOX}/messages?per_page=1`);
  // Once connected, the list looks for messages that it has missed. A late response must not remove the dot for the reply.
  const missed = /context\/2\/messages\?.*reverse=true/;
  // Both the hold and the wait for the request are set up before the page is opened, since the
  // lookup may start as soon as the channel is connected.
  const lookedUp = await hold(page, missed);
  const isLookingUp = page.waitForRequest(missed);
  await listen(page, 'anna', 'context/2');
  await isLookingUp;
  await bruno.update('reply-msg', { msgid: id, content: 'Va bene.' });
  const newestRequests = async () =>
    (await service.requests('context/2/messages')).filter(({ query }) => query['per_page'] === '1');
  await expect.poll(newestRequests).toHaveLength(1);
  await expect(badge(page)).toBeVisible();
  await lookedUp();
  // Gives the page a drawn frame and one more task to take in the late answer. Without the pause,
  // the next check could pass on the state from before it.
  await page.evaluate(() => new Promise((drawn) => requestAnimationFrame(() => setTimeout(drawn))));
  await expect(badge(page)).toBeVisible();
  await expect(banner(page)).toHaveCount(0);
});

test("reading one author's messages keeps the notice about those of others", async ({ page, signedIn }) => {
  const [bruno, marta] = [await signedIn('bruno'), await signedIn('marta')];
  await write(bruno, 'Il piano parte oggi.');
  await listen(page, 'anna', `context/${BOX}`);
  await card(page, 'Il piano parte oggi.').getByRole('button', { name: 'Bruno Marchetti' }).click();
  const popup = page.locator('vn-profile-popup');
  await expect(popup.getByText('Il piano parte oggi.')).toBeVisible();
  // Marta's message is written first, so it is already waiting when Bruno's is fetched in the
  // popup. Reading his must not clear the notice that stands for hers.
  await write(marta, 'Il lavello no.');
  await write(bruno, 'Arriva alle tre.');
  await popup.getByRole('button', { name: 'Vedi nuovi messaggi' }).click();
  await expect(popup.getByText('Arriva alle tre.')).toBeVisible();
  await expect(badge(page)).toBeVisible();
});

test('marks a message as read only after it has been completely visible', async ({
  page,
  signedIn,
  service,
}) => {
  const bruno = await signedIn('bruno');
  for (let index = 1; index <= 12; index += 1) {
    await write(bruno, `Riga ${index}\n\n\n\nFine`);
  }
  // Joins the ids of all requests so far. The first comparison uses the plain length, in which a
  // repeated id counts twice; after scrolling, a `Set` counts each id once.
  const seen = async () =>
    (await service.requests('message/view/ids')).flatMap(({ body }) => body['msg_ids'] as string[]);
  /** Number of messages whose end has been visible on the screen. */
  const passed = () =>
    cards(page).evaluateAll((rows) => {
      // A row counts once its bottom is at 736 or higher up on this screen of 800 pixels. The
      // position of the last such row includes those scrolled past: position 7 gives 7. Without
      // such a row the result is `NaN`, which isn't greater than 1, so polling goes on.
      const ends = rows.filter((row) => row.getBoundingClientRect().bottom <= window.innerHeight - 64);
      return Number(ends.at(-1)?.getAttribute('aria-posinset'));
    });
  // Installed before the page is opened, so that its timers follow the clock that the test moves
  // forward. The jumps of five seconds then take no such time.
  await page.clock.install();
  await page.setViewportSize({ width: 390, height: 800 });
  await enter(page, 'anna', `context/${BOX}`);
  await expect.poll(() => service.requests(`context/${BOX}/messages`)).not.toHaveLength(0);
  // On a narrow screen, the page shows the app first, and the messages aren't visible.
  await page.clock.fastForward(5000);
  await page.getByRole('link', { name: 'Messaggi' }).click();
  await expect(cards(page).first()).toContainText('Riga 12');
  await page.clock.fastForward(5000);
  await expect.poll(passed).toBeGreaterThan(1);
  await expect.poll(seen).toHaveLength(await passed());

  await cards(page).first().hover();
  // A busy browser may ignore the first turn of the wheel.
  await expect(async () => {
    await page.mouse.wheel(0, 900);
    await expect.poll(passed, { timeout: 2000 }).toBeGreaterThan(4);
  }).toPass();
  await expect.poll(async () => new Set(await seen()).size).toBe(await passed());
  await expect(cards(page).first()).toHaveClass(/seen/);
});

test('handles every value format of the service, and opens attachments of unknown kinds read-only', async ({
  page,
  signedIn,
  service,
}) => {
  const bruno = await signedIn('bruno');
  await bruno.write(BOX, 'Ecco', 'blogging', { type: 'blogging', title: 'Misure', content: '<p>Noce</p>' });
  await service.loosely(async () => {
    await enter(page, 'anna', `context/${BOX}`);
    await expect.poll(() => service.requests('message/view/ids')).not.toHaveLength(0);
    await expect(cards(page).first()).toHaveClass(/seen/);
    await expect(cards(page).first()).toContainText('Ologramma');
    await cards(page).first().getByRole('button', { name: 'Misure' }).click();
    const viewer = page.getByRole('dialog');
    await viewer.getByRole('button', { name: 'Prossimo' }).click();
    await expect(viewer.getByRole('heading', { name: 'Ologramma', exact: true })).toBeVisible();
    await expect(viewer.getByRole('button', { name: 'Modifica' })).toHaveCount(0);
  });
});

test('loads messages missed while disconnected, without moving the text being read', async ({
  page,
  request,
  service,
  signedIn,
}) => {
  const bruno = await signedIn('bruno');
  await listen(page, 'anna', `context/${BOX}`);
  const breakAndWrite = async (content: string) => {
    // The connection is dropped before the message is written; in the reverse order, the live
    // channel could still deliver it and nothing would be missed.
    await request.post(`${service.address}/local/drop-live`);
    await write(bruno, content);
  };
  await breakAndWrite('Nessuno mi sente?');
  await expect(cards(page).first()).toContainText('Nessuno mi sente?');
  await expect(card(page, 'Nessuno mi sente?')).toBeInViewport();

  // New messages must not move the text that the user is reading further down.
  const read = page.locator('vn-message-rows li', { hasText: 'il pilastro accanto alla porta' });
  // Scrolls to the last card again and again until the text is there. `isVisible` doesn't wait,
  // and the limit of 20 turns keeps the search from running forever if the text never comes.
  for (let turn = 0; turn < 20 && !(await read.isVisible()); turn += 1) {
    await cards(page).last().scrollIntoViewIfNeeded();
  }
  await read.scrollIntoViewIfNeeded();
  const place = await read.getAttribute('aria-posinset');
  const before = await read.boundingBox();
  await breakAndWrite('E adesso?');
  // Shows that the new message has entered the list above: a text at position 14 moves to 15. Only
  // then does an unchanged box mean that the insertion moved nothing.
  await expect(read).toHaveAttribute('aria-posinset', String(Number(place) + 1));
  expect(await read.boundingBox()).toEqual(before);
  await panel(page).getByRole('button', { name: 'Nascondi' }).first().click();
  const wayBack = page.getByRole('button', { name: 'Messaggi' }).last();
  await expect(wayBack).toBeFocused();
  await breakAndWrite('Ci siete?');
  await expect(read).toHaveAttribute('aria-posinset', String(Number(place) + 2));
  await wayBack.click();
  await expect.poll(() => read.boundingBox()).toEqual(before);
  await banner(page).click();
  await expect(card(page, 'Ci siete?')).toBeInViewport();
  await expect(banner(page)).toBeHidden();
});

test('subscribes to the live channel once, and only for the signed-in user', async ({ page }) => {
  const frames: string[] = [];
  page.on('websocket', (socket) =>
    socket.on('framesent', ({ payload }) => {
      const { event, data } = JSON.parse(String(payload));
      frames.push(`${event} ${data.channel}`);
    }),
  );
  await signIn(page, 'anna');
  // Passes as soon as the first frame is there. A second subscription coming later would still be
  // noticed, because it would stand at the start of the frames compared after the change of user.
  await expect.poll(() => frames).toEqual(['pusher:subscribe updates-anna-ferri']);
  await signOut(page);
  await submitLogin(page, 'bruno');
  await expect
    .poll(() => frames.slice(1))
    .toEqual(['pusher:unsubscribe updates-anna-ferri', 'pusher:subscribe updates-bruno-marchetti']);
});

test('by keyboard, the focus stays near a deleted message and moves to a new one, whose author is read', async ({
  page,
  signedIn,
}) => {
  const [anna, bruno] = [await signedIn('anna'), await signedIn('bruno')];
  const ear = await Ear.at(page);
  // Written before Anna's message, so it becomes the first card once hers is deleted. The repeated
  // sentence gives 340 characters, so the name read out below has to be cut.
  await write(bruno, `Riga\n${'Una frase lunga. '.repeat(20)}`);
  await write(anna, 'Da togliere');
  await listen(page, 'anna', `context/${BOX}`);
  await press(page.getByRole('button', { name: 'Vai al contenuto' }));
  await expect(page.getByRole('main')).toBeFocused();
  await press(page.getByRole('button', { name: 'Vai ai messaggi' }), 'Shift+Tab');
  await expect(page.locator('vn-message-panel')).toBeFocused();

  await press(card(page, 'Da togliere').getByRole('button', { name: 'Opzioni' }));
  await page.getByRole('menuitem', { name: 'Elimina' }).press('Enter');
  // The focus is on "Annulla", so that pressing Enter twice doesn't delete.
  await expect(page.getByRole('button', { name: 'Annulla' })).toBeFocused();
  await press(page.getByRole('alertdialog').getByRole('button', { name: 'OK' }));
  await expect(card(page, 'Da togliere')).toHaveCount(0);
  await expect(cards(page).first()).toBeFocused();
  // The text follows in the card, so only its beginning belongs to the name.
  await ear.reads(/^Bruno Marchetti, oggi, \d\d:\d\d: Riga.{90,110}\.\.\., listitem$/);
  await ear.hears('Eliminato');
  const context = 'Vai al contesto Cucina famiglia Rossi';
  await expect(cards(page).first().getByRole('link', { name: context, exact: true })).toBeVisible();

  // Only one reply can be written at a time.
  const reply = cards(page).first().getByRole('button', { name: 'Rispondi' });
  await press(reply);
  await expect(page.getByPlaceholder('Rispondi...')).toBeFocused();
  await expect(reply).toHaveCount(0);
  await press(cards(page).first().getByRole('button', { name: 'Annulla' }));
  await expect(reply).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(page.getByPlaceholder('Rispondi...')).toBeFocused();
  await page.keyboard.type('Va bene');
  await press(cards(page).first().getByRole('button', { name: 'Invia' }));
  await ear.hears('Risposta inviata');
  await expect(reply).toBeFocused();
  await expect(cards(page).first().getByRole('list', { name: '1 risposta' })).toContainText('Va bene');

  await write(bruno, 'Eccomi');
  // The banner disappears when it is used, so the focus needs a new place: the message it brought
  // in, which is then read with author and text.
  await press(banner(page), 'Shift+Tab');
  await expect(card(page, 'Eccomi')).toBeFocused();
  await ear.reads(/^Bruno Marchetti, .*: Eccomi, listitem$/);
});
