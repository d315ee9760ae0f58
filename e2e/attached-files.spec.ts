/*
 * Attaches files to messages in the composer, and checks what is uploaded, announced, kept in the
 * draft and finally received. The tests choose a kind of attachment, hand files to the file input,
 * wait for the state of the upload and send. Faults and delays are set up before the step that
 * they should hit, by routes in the page or by answers of the service. Two tests download the
 * result as Bruno and compare digests with the original bytes, so the content counts and not just
 * the name.
 */
import { createHash, randomBytes } from 'node:crypto';
import { writeFile } from 'node:fs/promises';

import type { Page } from '@playwright/test';

import type { Message } from '../src/contract/messages';
import { Caller, test } from './callers';
import { button, compose, composer, messageText } from './composing';
import { Ear } from './ear';
import { enter, expect, hold } from './fixtures';

/** Id of the box "Cucina famiglia Rossi". Bruno is a member. */
const BOX = 110;
const MEGABYTE = 1024 ** 2;

/**
 * Files are set on the input directly, which needs no dialog of the browser.
 */
const picker = (page: Page) => composer(page).locator('input[type=file]');
const uploadedFile = (page: Page, name: string) =>
  composer(page).locator('vn-uploaded-file', { hasText: name });

/**
 * The text is written first, and later expectations find the message by it. The kind has to be the
 * label of a button in the composer.
 */
async function attach(page: Page, kind: string): Promise<void> {
  await compose(page, 'Ecco.', 'Membri');
  await button(page, 'Allega').click();
  await button(page, kind).click();
}

/**
 * Playwright's click waits until the button is enabled, and so for uploads that still block it.
 * The hidden composer then tells that the client has let go of the message.
 */
async function send(page: Page): Promise<void> {
  await button(page, 'INVIA').click();
  await expect(composer(page)).toBeHidden();
}

/**
 * Reads as the given caller, so it shows what a recipient gets. With one message per page, the
 * first is the newest.
 */
async function newest(caller: Caller): Promise<Message> {
  return (await caller.ask('GET', `context/${BOX}/messages?per_page=1`))[0];
}

/** Pastes a picture into a field. Runs in the browser. */
function pastePicture(field: Element): void {
  // The browser gets the source text of this function, so nothing from this module can be used in
  // it.
  const clipboardData = new DataTransfer();
  clipboardData.items.add(new File(['noce'], 'image.png', { type: 'image/png' }));
  // The event bubbles, so that a listener on a surrounding element gets it too, and it can be
  // cancelled like a real paste.
  field.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }));
}

const digest = (bytes: Buffer) => createHash('md5').update(bytes).digest('hex');

test('sends exactly the pictures that were uploaded and not removed', async ({
  page,
  signedIn,
  expectError,
}) => {
  const ear = await Ear.at(page);
  await enter(page, 'anna', `context/${BOX}`);
  await attach(page, 'Immagini');
  // The default is evaluated at each call, so two files named image.jpg still have different bytes
  // and can be told apart by their digests.
  const file = (name: string, buffer = randomBytes(1000)) => ({
    name,
    mimeType: name.endsWith('mp4') ? 'video/mp4' : 'image/jpeg',
    buffer,
  });
  // Phones often give several photos the same name.
  const good = ['image.jpg', 'image.jpg', 'a.jpg', 'b.jpg', 'c.jpg', 'd.jpg', 'e.jpg'].map((name) =>
    file(name),
  );
  expectError(/status of 500/);
  await page.route('**/rotta*.jpg', (route) => route.fulfill({ status: 500 }));
  // Never answers, so this upload stays under way until it is removed.
  await page.route('**/lenta*.jpg', () => undefined);
  await ear.reads(/, Scegli le immagini, button$/);
  // Ten files are chosen: the film is turned down, which leaves 9 uploads. One of them fails and
  // one is removed while it hangs, so 7 are complete in the end.
  await picker(page).setInputFiles([file('rotta.jpg'), file('lenta.jpg'), file('film.mp4'), ...good]);

  await expect(composer(page).getByText('Qui puoi allegare solo delle immagini')).toBeVisible();
  // Each round moves the page's clock on by 8 seconds, which runs the timers that are due, and
  // then looks for the text for 200 ms. One jump might come before a timer has been set, hence the
  // repetition.
  await expect(async () => {
    await page.clock.fastForward(8000);
    await expect(uploadedFile(page, 'rotta.jpg')).toContainText('Operazione non andata a buon fine', {
      timeout: 200,
    });
  }).toPass();
  await ear.hears(
    'File in caricamento: 9',
    /^Qui puoi allegare solo delle immagini/,
    /^rotta.jpg: Operazione non andata a buon fine/,
  );
  // The hanging upload still blocks sending. Once it is removed, the message can go although the
  // failed file is still listed.
  await expect(button(page, 'INVIA')).toBeDisabled();
  await button(page, 'Rimuovi lenta.jpg').click();
  await ear.hears('File caricati: 7');
  await send(page);

  const bruno = await signedIn('bruno');
  const { attachments } = await newest(bruno);
  const pictures = attachments.map((picture) => ('res_link' in picture ? picture.res_link : ''));
  const bytes = await Promise.all(pictures.map(async (address) => (await fetch(address)).arrayBuffer()));
  // Sorting makes the order irrelevant, but a missing, additional or doubled picture changes the
  // list and fails.
  expect(bytes.map((content) => digest(Buffer.from(content))).sort()).toEqual(
    good.map(({ buffer }) => digest(buffer)).sort(),
  );
});

test('a chosen file is announced, and again when it is complete', async ({ page }) => {
  const ear = await Ear.at(page);
  await enter(page, 'anna', `context/${BOX}`);
  // Both kinds use the same page. Each round ends by sending, so the next one starts with a closed
  // composer.
  for (const { kind, label, name } of [
    { kind: 'File', label: 'Scegli i file', name: 'Rilievo.pdf' },
    { kind: 'Video', label: 'Scegli un video', name: 'Posa.mp4' },
  ]) {
    // Playwright needs a moment until it notices the browser's dialog.
    const chooser = page.waitForEvent('filechooser');
    await attach(page, kind);
    // The focus has to be on this button, because the Enter key below is what opens the browser's
    // dialog.
    await ear.reads(new RegExp(`, ${label}, button$`));
    await ear.forget();
    const release = await hold(page, `**/${name.slice(0, 4)}*`);
    await page.keyboard.press('Enter');
    await (await chooser).setFiles({ name, mimeType: '', buffer: randomBytes(1000) });
    await ear.hears(`File in caricamento: ${name}`);
    await release();
    await ear.hears(`File caricati: ${name}`);
    // The focus must still be in the attachment area when the upload is complete.
    await expect(composer(page).locator('vn-attachment-area :focus')).toHaveCount(1);
    await send(page);
    await ear.hears('Messaggio inviato');
  }
});

test('repeats only the interrupted part of a large upload when the connection breaks', async ({
  page,
  service,
  signedIn,
}) => {
  await enter(page, 'anna', `context/${BOX}`);
  await attach(page, 'File');
  const path = test.info().outputPath('Rilievo.dwg');
  const buffer = randomBytes(25 * MEGABYTE);
  // Has to be in place before the file is chosen, since it drops the first part that is sent. The
  // next attempt goes through.
  await service.answer({ base: 'storage', method: 'PUT', drop: true, times: 1 });
  await writeFile(path, buffer);
  await picker(page).setInputFiles(path);
  await send(page);
  const stored = (await service.requests(/^vontrel-temp\//)).filter(({ method }) => method === 'PUT');
  // The file goes up in three parts. Part 1 is dropped and sent again, then 2 and 3 follow: four
  // requests, and not six as if everything were repeated.
  expect(stored.map(({ query }) => query['partNumber'])).toEqual(['1', '1', '2', '3']);

  const bruno = await signedIn('bruno');
  const [document] = (await newest(bruno)).attachments;
  const address = `${service.address}/server/web/file/id/${'id' in document ? document.id : ''}`;
  const reply = await fetch(address, { headers: { Authentication: bruno.user.authToken.join(',') } });
  // Equal digests show that the parts were joined in the right order and that the repeated one
  // isn't in the file twice.
  expect(digest(Buffer.from(await reply.arrayBuffer()))).toBe(digest(buffer));
});

test('restores an uploaded video with the draft of its message', async ({ page }) => {
  await enter(page, 'anna', `context/${BOX}`);
  await attach(page, 'Video');
  await picker(page).setInputFiles({ name: 'Posa.mp4', mimeType: 'video/mp4', buffer: randomBytes(1000) });
  // The upload has to be finished before the composer is closed, so that the draft refers to a
  // complete file.
  await expect(uploadedFile(page, 'Posa.mp4').getByRole('progressbar')).toBeHidden();
  await composer(page).getByRole('button', { name: 'Chiudi' }).first().click();
  // Loading again clears the memory of the page, so text and video must come from what was stored.
  await page.reload();
  await page.getByRole('button', { name: 'Scrivi un messaggio' }).click();
  await expect(uploadedFile(page, 'Posa.mp4')).toBeVisible();
  await send(page);
  await expect(page.getByRole('listitem').filter({ hasText: 'Ecco.' })).toContainText('Posa.mp4');
});

test('keeps the input and files of an attachment while the user looks at other kinds', async ({ page }) => {
  await enter(page, 'anna', `context/${BOX}`);
  await attach(page, 'Attività');
  await composer(page).getByLabel('Nome Attività').fill('Misure');
  await picker(page).setInputFiles({ name: 'Rilievo.pdf', mimeType: '', buffer: randomBytes(1000) });
  await button(page, 'Indietro').click();
  // Opening another kind in between replaces the form that was filled in, which is where its input
  // could get lost.
  await button(page, 'Link').click();
  await button(page, 'Indietro').click();
  await button(page, 'Attività').click();
  await expect(composer(page).getByLabel('Nome Attività')).toHaveValue('Misure');
  await expect(uploadedFile(page, 'Rilievo.pdf')).toBeVisible();
});

test('keeps the focus in the text when a picture is pasted', async ({ page }) => {
  await enter(page, 'anna', `context/${BOX}`);
  await page.getByRole('button', { name: 'Scrivi un messaggio' }).click();
  await expect(messageText(page)).toBeFocused();
  await page.keyboard.type('Guarda');
  await messageText(page).evaluate(pastePicture);
  await expect(uploadedFile(page, 'image.png')).toBeVisible();
  // Typed without a click, so the words reach the text only if the paste has left the focus and
  // the cursor there.
  await page.keyboard.type(' che bella');
  await expect(messageText(page)).toHaveValue('Guarda che bella');

  // Notes accept no pictures: pasting one shows an error.
  await button(page, 'Indietro').click();
  await button(page, 'Nota').click();
  const note = composer(page).getByRole('textbox', { name: 'Nota' });
  await note.click();
  await note.evaluate(pastePicture);
  await expect(composer(page).getByRole('alert')).toContainText('I file non sono stati allegati');
  await expect(note).toBeFocused();
});

test('restores message and video if sending fails after the user has left the page', async ({
  page,
  service,
}) => {
  await enter(page, 'anna', 'context/150');
  const kitchen = page.getByRole('heading', { name: 'Cucina famiglia Rossi', level: 1 });
  // Follows a link within the client, so that going back later doesn't have to load the page anew
  // and cut off the sending.
  await page.getByRole('banner').getByRole('link', { name: 'Cucina famiglia Rossi' }).click();
  await expect(kitchen).toBeVisible();
  // Held until the composer has gone, so that the sending is still under way when the user leaves.
  const releaseMessages = await hold(page, '**/messages?per_page=1');
  await attach(page, 'Video');
  await picker(page).setInputFiles({ name: 'Posa.mp4', mimeType: 'video/mp4', buffer: randomBytes(1000) });
  // Refuses once. The second attempt, at the end, is therefore accepted.
  await service.answer({ action: 'insert-msg', refuse: { error: 'Non ora' }, times: 1 });
  await button(page, 'INVIA').click();
  await page.goBack();
  await expect(composer(page)).toBeHidden();
  await releaseMessages();
  // The composer is no longer there to show the error, so the toast names both the message and the
  // reason.
  await expect(page.locator('vn-toasts')).toContainText(/Messaggio: «Ecco\.»\s*Non ora/);
  await page.goForward();
  await expect(kitchen).toBeVisible();
  await page.getByRole('button', { name: 'Scrivi un messaggio' }).click();
  await expect(uploadedFile(page, 'Posa.mp4')).toBeVisible();
  await send(page);
  await expect(page.getByRole('listitem').filter({ hasText: 'Ecco.' })).toContainText('Posa.mp4');
});
