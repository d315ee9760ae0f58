/*
 * Checks what Anna's open message panel shows after its live connection broke or fell silent while
 * Bruno wrote, corrected or deleted messages. Bruno acts through requests of his own, and Anna's
 * page is opened with `listen`. A break comes either from a POST to `/local/drop-live` or from
 * `die`, which leaves the connections open but mute. Texts that must be on screen beforehand are
 * written before `listen`, and corrections follow it, so a card that changes shows that the page
 * caught up. Where time matters, the page's clock is installed before the panel opens, and
 * `runFor` then fires its timers.
 */
import type { Page } from '@playwright/test';

import { Caller, test } from './callers';
import { expect } from './fixtures';
import { hide } from './hidden-page';
import { card, cards, listen } from './message-panel';

/** Id of the context "Cucina famiglia Rossi". Anna and Bruno are members. */
const BOX = 110;

/** Sends a message, and returns its id. */
async function write(author: Caller, content: string): Promise<string> {
  await author.write(BOX, content);
  // Asks for a page of one message and relies on the newest coming first, so nobody else may write
  // to this box in between.
  const [{ id }] = await author.ask('GET', `context/${BOX}/messages?per_page=1`);
  return id;
}

const change = (author: Caller, id: string, content: string) =>
  author.ask('PUT', `message/${id}`, { content });

/** Sends a price with a reply. The returned function corrects both. */
async function writePrice(author: Caller): Promise<() => Promise<unknown>> {
  const price = await write(author, 'Costa 100 euro');
  await author.update('reply-msg', { msgid: price, content: 'IVA esclusa' });
  // The message is new, so its first reply is the one just sent.
  const [reply] = await author.update('get-replies', { msgid: price });
  // Deferred, so that a test can first show the old texts to Anna and correct them later.
  return async () => {
    await change(author, price, 'Costa 120 euro');
    await change(author, reply.id, 'IVA compresa');
  };
}

const remove = (author: Caller, msgid: string) => author.update('delete-msg', { msgid });

/** Passes on what the live channel sends, until `die` is called: then its connections stay open, but silent. */
async function watchChannel(page: Page) {
  const sockets: { isDead?: boolean; received: string[] }[] = [];
  // Only connections opened after this call are intercepted, so it must precede `listen`.
  await page.routeWebSocket(/\/live\//, (client) => {
    const socket: (typeof sockets)[number] = { received: [] };
    sockets.push(socket);
    const server = client.connectToServer();
    // A dead connection drops the texts of both sides without closing, so the page gets no close
    // event and can notice only the silence.
    client.onMessage((text) => socket.isDead || server.send(text));
    server.onMessage((text) => {
      if (!socket.isDead) {
        socket.received.push(String(text));
        client.send(text);
      }
    });
  });
  // Marks the connections made so far. One that the page opens later gets a new record without
  // `isDead`, and so works: that is how the page can recover.
  return { sockets, die: () => sockets.forEach((socket) => (socket.isDead = true)) };
}

test('after a break, messages and replies are what others have made of them, and nothing begun is lost', async ({
  page,
  request,
  service,
  signedIn,
}) => {
  const bruno = await signedIn('bruno');
  const answered = await write(bruno, 'Chi porta il metro?');
  const correctPrice = await writePrice(bruno);
  const wrong = await write(bruno, 'Non serve più');
  await listen(page, 'anna', `context/${BOX}`);
  await expect(card(page, 'Costa 100 euro')).toContainText('IVA esclusa');
  await card(page, 'Chi porta il metro?').getByRole('button', { name: 'Rispondi' }).click();
  const reply = card(page, 'Chi porta il metro?').getByPlaceholder('Rispondi...');
  await reply.fill('Lo porto io');

  // Made before the break is caused, so the panel has to end up with changes that the new
  // connection doesn't announce.
  await correctPrice();
  await remove(bruno, wrong);
  await remove(bruno, answered);
  await request.post(`${service.address}/local/drop-live`);
  await write(bruno, 'Buongiorno');
  await expect(card(page, 'Costa 120 euro')).toContainText('IVA compresa');
  await expect(cards(page).first()).toContainText('Buongiorno');
  await expect(card(page, 'Non serve più')).toHaveCount(0);
  // The message is deleted, but its card stays as long as a reply to it is being written.
  // Cancelling the reply below lets the card go.
  await expect(reply).toHaveValue('Lo porto io');
  await expect(reply).toBeFocused();
  await card(page, 'Chi porta il metro?').getByRole('button', { name: 'Annulla' }).click();
  await expect(card(page, 'Chi porta il metro?')).toHaveCount(0);
});

test('changes above the text that the user is reading do not move it', async ({
  page,
  request,
  service,
  signedIn,
}) => {
  const bruno = await signedIn('bruno');
  const read = card(page, 'Questo sto leggendo');
  await write(bruno, 'Il primo');
  await write(bruno, 'Questo sto leggendo');
  // These six are newer, so they stand above the text being read.
  const texts = ['Uno', 'Due', 'Tre', 'Quattro', 'Cinque', 'Sei'];
  const ids: string[] = [];
  for (const text of texts) {
    ids.push(await write(bruno, text));
  }
  await listen(page, 'anna', `context/${BOX}`);
  for (let turn = 0; turn < 20 && !(await read.isVisible()); turn += 1) {
    await cards(page).last().scrollIntoViewIfNeeded();
  }
  await read.evaluate((card) => card.scrollIntoView());
  // With the six newer texts above it the position is 7, and 5 once two of them are deleted.
  const place = await read.getAttribute('aria-posinset');
  const before = await read.boundingBox();
  await remove(bruno, ids[4]);
  await remove(bruno, ids[1]);
  // Seven lines make this message taller, while the deletions make the part above shorter, so both
  // directions are covered.
  await change(bruno, ids[0], 'Una riga\n'.repeat(7));
  await request.post(`${service.address}/local/drop-live`);
  await expect(read).toHaveAttribute('aria-posinset', String(Number(place) - 2));
  // Measured once, without polling: a jump that is corrected a moment later must fail too.
  expect(await read.boundingBox()).toEqual(before);
  await expect(card(page, 'Una riga')).toBeAttached();
  await expect.poll(() => read.boundingBox()).toEqual(before);
});

for (const { when, notice } of [
  { when: 'within half a minute', notice: (page: Page) => page.clock.runFor(30_000) },
  {
    when: 'at once when the user returns',
    notice: async (page: Page) => {
      await hide(page, false);
      await page.clock.runFor(5000);
    },
  },
]) {
  test(`a dead connection is noticed ${when}`, async ({ page, signedIn }) => {
    const bruno = await signedIn('bruno');
    const id = await write(bruno, 'Costa 100 euro');
    await page.clock.install();
    const { die } = await watchChannel(page);
    await listen(page, 'anna', `context/${BOX}`);
    // Silent before the correction is made, so this connection can't deliver it.
    die();
    await change(bruno, id, 'Costa 120 euro');
    await notice(page);
    await expect(card(page, 'Costa 120 euro')).toBeVisible();
  });
}

test('a living connection stays, and a user who returns after a minute gets the latest texts', async ({
  page,
  signedIn,
}) => {
  const bruno = await signedIn('bruno');
  const id = await write(bruno, 'Costa 100 euro');
  await page.clock.install();
  const { sockets } = await watchChannel(page);
  await listen(page, 'anna', `context/${BOX}`);
  const { length } = sockets;
  // The same array that `watchChannel` goes on filling, so later answers appear in it.
  const { received } = sockets.at(-1)!;
  await change(bruno, id, 'Costa 120 euro');

  await hide(page, true);
  // Four silences of 15 seconds make up the minute. The page's clock doesn't wait for the network,
  // so each turn waits for its answer before time moves on.
  for (let pongs = 1; pongs <= 4; pongs += 1) {
    // The connection is tested after each silence.
    await page.clock.runFor(15_000);
    await expect
      .poll(() => received.filter((text) => text.includes('pusher:pong')).length)
      .toBeGreaterThanOrEqual(pongs);
  }
  // The price was corrected before the page was hidden, but the card changes only on the user's
  // return.
  await expect(card(page, 'Costa 100 euro')).toBeVisible();
  await hide(page, false);
  await expect(card(page, 'Costa 120 euro')).toBeVisible();
  await page.clock.runFor(5000);
  // Five seconds are enough to replace a dead connection in the test above, so an equal count
  // means that this one was kept.
  expect(sockets).toHaveLength(length);
});

test('what could not be loaded after a break stays as it was, and is requested once more', async ({
  page,
  request,
  service,
  signedIn,
}) => {
  const bruno = await signedIn('bruno');
  const correctPrice = await writePrice(bruno);
  await page.clock.install();
  await listen(page, 'anna', `context/${BOX}`);
  await expect(card(page, 'Costa 100 euro')).toContainText('IVA esclusa');
  await correctPrice();

  // Waiting begins before the requests are blocked and the connection is dropped, so that no early
  // failure is missed.
  const lost = ['/messages', '/messageUpdate'].map((path) =>
    page.waitForEvent('requestfailed', (failed) => failed.url().includes(path)),
  );
  // Matches the list of messages and `message/messageUpdate`, but not the address of a single
  // message such as `message/7`.
  await page.route(/\/message(s|\/messageUpdate)\b/, (route) => route.abort());
  await request.post(`${service.address}/local/drop-live`);
  await page.clock.runFor(1000);
  await Promise.all(lost);
  await expect(card(page, 'Costa 100 euro')).toContainText('IVA esclusa');
  await page.unrouteAll();
  await page.clock.runFor(15_000);
  await expect(card(page, 'Costa 120 euro')).toContainText('IVA compresa');
});
