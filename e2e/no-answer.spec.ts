/*
 * Cuts off responses in several ways and checks that the client stops waiting, shows an error and
 * lets the user try again. Most tests install a fake clock before the page opens, so that long
 * waits pass at once, and remove the block before the retry. Where something is written, the first
 * attempt may have reached the service although the page saw no answer, so these tests ask the
 * service itself, through a separate session, how many records there are.
 */
import type { Page, Route } from '@playwright/test';

import type { Group } from '../src/contract/groups';
import { test } from './callers';
import { BOX, fillDescription, nameField, saveButton } from './deeds/steps';
import { breakConnection, dialog, enter, expect } from './fixtures';

/** Lets requests to this URL reach the service, but never responds to the page. The returned function ends that. */
async function blockResponses(page: Page, address: string): Promise<() => Promise<void>> {
  // Fetching without fulfilling or continuing the route leaves the page's request pending. The
  // service's answer is dropped, and so is an error of the fetch, which would otherwise fail the
  // test.
  const act = async (route: Route) => void (await route.fetch().catch(() => undefined));
  await page.route(address, act);
  // Needs the same function that was registered, as only that handler is removed. Requests it has
  // already caught stay unanswered; later ones go through.
  return () => page.unroute(address, act);
}

test('a message without a response can be closed, shows an error after a while, and is sent once', async ({
  page,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  // Has to come before the page opens, so that the client's timers use the fake clock from the
  // start.
  await page.clock.install();
  await enter(page, 'anna', `context/${BOX}`);
  await page.getByRole('button', { name: 'Scrivi un messaggio' }).click();
  await dialog(page).getByLabel('Scrivi un messaggio in questo Contesto').fill('Il noce è arrivato');
  for (const name of ['Ai gruppi', 'Membri', 'Fatto']) {
    await dialog(page).getByRole('button', { name }).click();
  }
  // The list of messages is held back as well, so the page can't learn from it that the message
  // has arrived.
  const endBlocks = [
    await blockResponses(page, '**/message/messageUpdate'),
    await blockResponses(page, '**/messages?*'),
  ];
  await dialog(page).getByRole('button', { name: 'INVIA' }).click();
  await expect(dialog(page).getByRole('progressbar')).toBeVisible();
  // While the request is still pending, the user must already be able to leave the dialog.
  await expect(dialog(page).getByRole('button', { name: 'Chiudi' })).toBeEnabled();
  await page.clock.runFor(36_000);
  await expect(dialog(page).getByRole('alert')).toContainText('Operazione non andata a buon fine');

  await Promise.all(endBlocks.map((end) => end()));
  // The service has received the first attempt too, so this sends the same message a second time.
  // The count below must still be 1.
  await dialog(page).getByRole('button', { name: 'INVIA' }).click();
  await expect(page.locator('dialog')).toHaveCount(0);
  const messages: { content: string }[] = await anna.ask('GET', `context/${BOX}/messages`);
  expect(messages.filter(({ content }) => content === 'Il noce è arrivato')).toHaveLength(1);
});

// Each case names a request to hold back and a text that appears only once the retry has brought
// the data or code.
for (const { what, address, request, row } of [
  { what: 'a list', address: `context/${BOX}/group`, request: '**/groups?*', row: 'Membri' },
  {
    what: 'a table',
    address: 'context/30/products/items',
    request: '**/simple-products',
    row: 'Cavolo nero',
  },
  {
    what: 'the code of a page',
    address: `context/${BOX}/group`,
    request: '**/vn-groups-app-*',
    row: 'Membri',
  },
]) {
  test(`${what} without a response shows an error after a while, and can be retried`, async ({ page }) => {
    await page.clock.install();
    const endBlock = await blockResponses(page, request);
    // Starts listening before the page opens, or a quick request could be missed. Waiting for it
    // before moving the clock ensures that the 31 seconds count for this request.
    const asked = page.waitForRequest(request);
    await enter(page, 'anna', address);
    await asked;
    await page.clock.runFor(31_000);
    const main = page.getByRole('main');
    await expect(main).toContainText('Operazione non andata a buon fine');
    await endBlock();
    // Takes the last button in case more than one part of the page offers a retry.
    await main.getByRole('button', { name: 'Riprova' }).last().click();
    await expect(main).toContainText(row);
  });
}

test('the code of a page may take longer, as long as some of it keeps arriving', async ({ page }) => {
  await page.clock.install();
  // Runs before the page's own scripts, so the client finds the replaced fetch.
  await page.addInitScript(() => {
    const { fetch } = window;
    window.fetch = async (address, options) => {
      // Each matching call gets its own count. With 3 pieces, one byte arrives after 20, 40 and 60
      // seconds, and the fourth pull brings the count to -1 and closes the stream at 80. Other
      // addresses start at 0 and use the real fetch.
      let piecesLeft = /vn-groups-app/.test(String(address)) ? 3 : 0;
      const pull = async (body: ReadableStreamDefaultController) => {
        await new Promise((resolve) => setTimeout(resolve, 20_000));
        // A made-up stream doesn't notice an abort by itself. Throwing here makes reading fail, as
        // it would with a real response, if the client has given up.
        options?.signal?.throwIfAborted();
        piecesLeft -= 1;
        return piecesLeft < 0 ? body.close() : body.enqueue(new Uint8Array(1));
      };
      // The bytes contain no code, so the page that appears in the end must get its code by
      // another request than this one.
      return piecesLeft > 0 ? new Response(new ReadableStream({ pull })) : fetch(address, options);
    };
  });
  await enter(page, 'anna', `context/${BOX}/group`);
  const main = page.getByRole('main');
  await expect(main.getByRole('progressbar')).toBeVisible();
  // After 45 seconds two pieces have arrived, at 20 and 40. That is longer than the 31 seconds
  // after which a silent request shows an error in the tests above, yet loading must go on.
  await page.clock.runFor(45_000);
  await expect(main.getByRole('progressbar')).toBeVisible();
  // Now 90 seconds have passed, 10 more than the stream needs.
  await page.clock.runFor(45_000);
  await expect(main).toContainText('Membri');
});

test('a login can be repeated if the code of the first screen never arrives', async ({ page }) => {
  await page.clock.install();
  await enter(page, 'anna');
  // The session expires before the next visit, which already requests that code while the user signs in.
  await page.goto('about:blank');
  // Moves only the date, by 13 hours, and fires no timers.
  await page.clock.setSystemTime(Date.now() + 13 * 60 * 60 * 1000);
  const endBlock = await blockResponses(page, '**/frame-*');
  // Counts only requests made by fetch, since the same file may also be requested as a script. The
  // promise is created before the visit, because the request can go out long before it is awaited
  // below.
  const asked = page.waitForRequest(
    (request) => request.url().includes('/frame-') && request.resourceType() === 'fetch',
  );
  await page.goto('public/login');
  // The next session is as long as the service's clock says.
  await page.clock.setSystemTime(Date.now());
  await page.getByLabel('Email').fill('anna@vontrel.example');
  await page.getByLabel('Password').fill('demo');
  await page.keyboard.press('Enter');
  await asked;
  // The sign-in has gone through by now or is under way, so what runs out of time here is the code
  // of the first screen.
  await page.clock.runFor(31_000);
  await page.getByRole('alertdialog').getByRole('button', { name: 'OK' }).click();
  // Unblocks before the second sign-in, which would otherwise get stuck on the same code.
  await endBlock();
  await page.getByRole('button', { name: 'Accedi' }).click();
  await expect(page.getByRole('heading', { name: /anna/i })).toBeVisible();
});

/**
 * Stops at the click and doesn't wait for the dialog to close, because the callers expect
 * different outcomes: an error after a broken connection, a closed dialog after a good one.
 */
async function writeGroup(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Nuovo Gruppo' }).click();
  await nameField(page).fill('Posatori');
  await fillDescription(page);
  await saveButton(page).click();
}

test('filling in a cancelled form again after a lost response creates only one record', async ({
  page,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  await enter(page, 'anna', `context/${BOX}/group`);
  const reconnect = await breakConnection(page, /group\/update$/, { action: 'create' });
  await writeGroup(page);
  await expect(dialog(page).getByRole('alert')).toBeVisible();
  await reconnect();
  await dialog(page).getByRole('button', { name: 'Annulla' }).click();
  // Fills a new form with exactly the same values. That has to count as the same attempt, although
  // the first form was cancelled.
  await writeGroup(page);
  await expect(page.locator('dialog')).toHaveCount(0);
  const { groups }: { groups: Group[] } = await anna.ask('GET', `context/${BOX}/groups`);
  expect(groups.filter((group) => group.name === 'Posatori')).toHaveLength(1);
});

test('a reply that is written again after its form was closed without a response is sent once', async ({
  page,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  await enter(page, 'anna', `context/${BOX}`);
  const message = page.locator('vn-message').first();
  // Both calls must write the same text to the same message, as the test is about repeating one
  // reply.
  const write = async () => {
    await message.getByRole('button', { name: 'Rispondi' }).click();
    await message.getByRole('textbox').fill('Lo porto io');
    await message.getByRole('button', { name: 'Invia' }).click();
  };
  const reconnect = await breakConnection(page, /message\/messageUpdate$/, { action: 'reply-msg' });
  await write();
  await expect(message.getByRole('alert')).toBeVisible();
  await message.getByRole('button', { name: 'Annulla' }).click();
  await reconnect();
  await write();
  await expect(message.getByRole('textbox')).toHaveCount(0);
  // Asks for a single message, which has to be the one shown first on the page, since the reply
  // was written there.
  const [{ id: msgid }] = await anna.ask('GET', `context/${BOX}/messages?per_page=1`);
  const replies: { content: string }[] = await anna.update('get-replies', { msgid });
  expect(replies.filter(({ content }) => content === 'Lo porto io')).toHaveLength(1);
});

test('a group that was created without an answer is told about if another kind is wanted since', async ({
  page,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  await enter(page, 'anna', `context/${BOX}/group`);
  const reconnect = await breakConnection(page, /group\/update$/, { action: 'create' });
  await writeGroup(page);
  await expect(dialog(page).getByRole('alert')).toBeVisible();
  await reconnect();
  // The form stays open and only the kind changes, so this is no longer a repetition of the first
  // attempt.
  await dialog(page).getByRole('combobox').selectOption('Membro');
  await saveButton(page).click();
  // The first save after the change creates nothing new but tells that "Posatori" exists from the
  // first attempt. Saving once more confirms that the other kind is wanted too.
  await expect(dialog(page).getByRole('alert')).toContainText('solo il primo tentativo: Posatori');
  await saveButton(page).click();
  await expect(page.locator('dialog')).toHaveCount(0);
  const { groups }: { groups: Group[] } = await anna.ask('GET', `context/${BOX}/groups`);
  const kinds = groups.filter(({ name }) => name === 'Posatori').map(({ category }) => category);
  // A set drops repeated kinds, so 2 means that both the first group and the one of the other kind
  // exist.
  expect(new Set(kinds).size).toBe(2);
});
