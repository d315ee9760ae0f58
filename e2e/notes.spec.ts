/*
 * Checks how notes in a box are edited, comparing what the page shows with what the service has
 * stored. `share` creates a note by request, `edit` goes through the viewer and its menu to the
 * editor, and `stored` reads the result back. `rewriteElsewhere` changes the same note around the
 * page, so that the editor holds outdated text. `stored` looks at the first attachment of the
 * first message returned, so a test with two notes has to share the one it checks last.
 */
import type { Page } from '@playwright/test';

import type { ContentItem } from '../src/contract/attachments';
import { Caller, test } from './callers';
import { enter, expect, hold, signIn } from './fixtures';

/** Id of the box "Cucina famiglia Rossi". */
const BOX = 110;

const viewer = (page: Page) => page.locator('vn-image-display');
const editor = (page: Page) => page.getByRole('dialog', { name: 'Modifica questa nota' });
const text = (page: Page) => editor(page).getByRole('textbox', { name: 'Nota' });
const save = (page: Page) => editor(page).getByRole('button', { name: 'Salva' });
/**
 * Playwright matches a `name` given as a string by part and without regard to case, so "Piano"
 * also finds a card titled "Piano nuovo". Titles within one test must not contain each other.
 */
const card = (page: Page, title: string) =>
  page.locator('vn-attachment-blog').filter({ has: page.getByRole('button', { name: title }) });

const share = (anna: Caller, title: string, content: string) =>
  anna.write(BOX, 'Ecco', 'blogging', { type: 'blogging', title, content });

/**
 * Reads from the service rather than from the page, so it also shows what a refused or outdated
 * save has left behind. It fails if the box has no messages, because the first one is destructured
 * directly.
 */
async function stored(anna: Caller): Promise<ContentItem> {
  const [{ attachments }] = await anna.ask('GET', `context/${BOX}/messages`);
  return attachments[0];
}

/**
 * Sends new content without a title, under the same account but not through the page, which
 * therefore isn't the source of the change. The id comes from `stored`, so the note must be the
 * latest one shared.
 */
async function rewriteElsewhere(anna: Caller, content: string): Promise<void> {
  const { id: msgid } = await stored(anna);
  await anna.ask('POST', 'blog/updateBlog', { action: 'update', msgid, content });
}

/**
 * Needs a page that shows the card, with exactly one button in it, since Playwright refuses to
 * click an ambiguous locator. It returns after the click on the menu entry, without waiting for
 * the editor; the locators used afterwards do that.
 */
async function edit(page: Page, title: string): Promise<void> {
  await card(page, title).getByRole('button').click();
  await viewer(page).locator('vn-note-preview').getByRole('button', { name: 'Opzioni' }).click();
  await page.getByRole('menuitem', { name: 'Modifica' }).click();
}

/** Shares a note with one word, and opens it in the editor. */
async function beginToEdit(page: Page, anna: Caller): Promise<void> {
  await share(anna, 'Piano', '<p>Noce</p>');
  await enter(page, 'anna', `context/${BOX}`);
  await edit(page, 'Piano');
}

test('changing a word of a note updates it everywhere, and leaves the rest of its HTML unchanged', async ({
  page,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  // The saved HTML is compared as a whole string, so reordered attributes, a dropped empty
  // paragraph or a lost anchor name would fail the test. "noce" occurs once, which is why a plain
  // `replace` gives the expected result.
  const note =
    '<p style="padding-left: 40px;"><img height="40" width="60" src="https://legno.example/a.png" alt="Anta" ' +
    'style="float: right; margin: 0px 0px 8px 16px;"><a name="qui"></a>Ante in ' +
    '<a target="_blank" rel="noopener noreferrer" href="https://legno.example/"><span style="color: ' +
    'rgb(224, 62, 45);">noce</span></a></p>' +
    '<table border="1" style="width: 100%;"><tbody><tr><td style="background-color: rgb(251, 238, 184);">1</td>' +
    '<td>2</td></tr></tbody></table><p><br></p><ul type="square"><li>Fine</li></ul>';
  // Both notes have the same content. "Ante" shows that editing one leaves the other alone, and
  // "Piano" comes second so that `stored` returns it.
  await share(anna, 'Ante', note);
  await share(anna, 'Piano', note);
  await enter(page, 'anna', `context/${BOX}`);
  await edit(page, 'Piano');

  // The double click selects the word, so that typing replaces it inside its coloured span within
  // the link.
  await text(page).getByText('noce').dblclick();
  await page.keyboard.type('rovere');
  await expect(save(page)).toBeEnabled();
  await page.keyboard.press('Control+z');
  await expect(text(page)).toContainText('Ante in noce');
  // Undoing leads back to the original text, so there is nothing to save. Save has to follow the
  // difference in content, not the mere fact that something was typed.
  await expect(save(page)).toBeDisabled();
  await page.keyboard.press('Control+y');
  await save(page).click();

  await expect(editor(page)).toHaveCount(0);
  await expect(viewer(page).getByText('Ante in rovere')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(card(page, 'Piano')).toContainText('Ante in rovere');
  await expect(card(page, 'Ante')).toContainText('Ante in noce');
  expect(await stored(anna)).toMatchObject({ title: 'Piano', content: note.replace('noce', 'rovere') });
});

test("replaces the last word of a link inside the link, also with a phone's keyboard", async ({
  page,
  signedIn,
}) => {
  const link = '<a target="_blank" rel="noopener noreferrer" href="https://legno.example/">Noce</a>';
  const anna = await signedIn('anna');
  await share(anna, 'Piano', `<p>Ante in ${link}, qui</p>`);
  await enter(page, 'anna', `context/${BOX}`);
  await edit(page, 'Piano');
  // This selects "Noce", which is the whole text of the link. If the link vanished together with
  // its last word, the new word would end up outside it, and the stored HTML would differ.
  await text(page).getByRole('link').dblclick();
  // The keyboard of a phone sends the whole word again with each letter.
  const keyboard = await page.context().newCDPSession(page);
  for (const word of ['R', 'Ro', 'Rovere']) {
    const { length } = word;
    await keyboard.send('Input.imeSetComposition', {
      text: word,
      selectionStart: length,
      selectionEnd: length,
    });
    // Waiting for each step keeps the compositions apart. Each one has to replace the one before:
    // appending them would give "RRoRovere", which the comparison with the stored content at the
    // end would reveal.
    await expect(text(page)).toContainText(word);
  }
  // Commits the composition with the word that is already there, so the link must still contain
  // "Rovere" once, not twice.
  await keyboard.send('Input.insertText', { text: 'Rovere' });
  await save(page).click();
  await expect(editor(page)).toHaveCount(0);
  expect(await stored(anna)).toMatchObject({
    content: `<p>Ante in ${link.replace('Noce', 'Rovere')}, qui</p>`,
  });
});

test('keeps the text when saving is refused, and what is typed while saving', async ({
  page,
  service,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  await share(anna, 'Piano', '<p>Noce</p>');
  await page.setViewportSize({ width: 390, height: 780 });
  await enter(page, 'anna', `context/${BOX}?message=true`);
  await edit(page, 'Piano');
  await text(page).fill('Rovere');
  // Refuses one request. The second save below gets through to the service.
  await service.answer({ path: 'blog/updateBlog', refuse: { error: 'Non adesso' }, times: 1 });
  await save(page).click();
  await expect(editor(page).getByText('Non adesso')).toBeVisible();
  // Escape with unsaved text leads to a question instead of closing the editor. Choosing to go on
  // must bring back the same text.
  await text(page).press('Escape');
  await page.getByRole('button', { name: 'Continua a modificare' }).click();
  await expect(text(page)).toHaveText('Rovere');

  // The request stays open until `answer()` is called, so "Rovere e faggio" is typed while
  // "Rovere" is being saved. The viewer then has to show the saved text, and the editor the newer
  // one.
  const answer = await hold(page, '**/updateBlog', 'update');
  await save(page).click();
  await text(page).fill('Rovere e faggio');
  await answer();
  await expect(viewer(page).locator('vn-note-preview')).toContainText('Rovere');
  await expect(text(page)).toHaveText('Rovere e faggio');

  await editor(page).getByRole('button', { name: 'Annulla', exact: true }).last().click();
  await expect(editor(page)).toHaveCount(0);
  await expect(viewer(page).getByText('Rovere')).toBeVisible();
  // The viewer's check for "Rovere" would also accept "Rovere e faggio". This comparison proves
  // that the text typed during the save was really discarded.
  expect(await stored(anna)).toMatchObject({ content: '<p>Rovere</p>' });
});

test('changing only the title keeps the text that another user has changed meanwhile', async ({
  page,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  await beginToEdit(page, anna);
  // Must come after the editor was opened with "Noce". If saving the title also sent the editor's
  // text, "Noce" would replace "Rovere" here.
  await rewriteElsewhere(anna, '<p>Rovere</p>');
  await editor(page).getByRole('textbox', { name: 'Aggiungi titolo' }).fill('Piano nuovo');
  await save(page).click();
  await expect(viewer(page).locator('vn-note-preview')).toContainText('Rovere');
  expect(await stored(anna)).toMatchObject({ title: 'Piano nuovo', content: '<p>Rovere</p>' });
});

test('saves a change that is undone while the previous one is being saved', async ({ page, signedIn }) => {
  const anna = await signedIn('anna');
  await beginToEdit(page, anna);
  await text(page).fill('Rovere');
  const answer = await hold(page, '**/updateBlog', 'update');
  await save(page).click();
  // "Noce" is what the editor was opened with, but once "Rovere" is saved, it is a change again.
  // Save must compare with the text saved last: against the first text it would stay disabled, and
  // "Rovere" would remain.
  await text(page).fill('Noce');
  await answer();
  await expect(viewer(page).locator('vn-note-preview')).toContainText('Rovere');
  await save(page).click();
  await expect(editor(page)).toHaveCount(0);
  expect(await stored(anna)).toMatchObject({ content: '<p>Noce</p>' });
});

test('a note runs no scripts, and only authorised users can edit it', async ({ page, signedIn }) => {
  // The backticks let the same script stand inside a double-quoted attribute. It is tried in three
  // ways: as a script element, on hovering, and through a picture whose address can't be loaded.
  const run = 'document.title = `Rubato`';
  const anna = await signedIn('anna');
  await share(
    anna,
    'Piano',
    `<script>${run}</script><p onmouseover="${run}">Noce<img src="x:" onerror="${run}"></p>`,
  );
  await enter(page, 'bruno', `context/${BOX}`);
  await card(page, 'Piano').getByRole('button').click();
  await viewer(page).getByText('Noce').hover();
  await expect(viewer(page).locator('vn-note-preview').getByRole('button')).toHaveCount(0);
  // This passes as soon as the title doesn't match, so it has to come after the hover that would
  // have set it.
  await expect(page).not.toHaveTitle(/Rubato/);
});

test('opens the editor with the current text, not the one shown on the board', async ({ page, signedIn }) => {
  const anna = await signedIn('anna');
  await share(anna, 'Piano', '<p>Noce</p>');
  await enter(page, 'anna', `context/${BOX}/notes`);
  const sheet = page.locator('li.card', { hasText: 'Piano' });
  // The board must have loaded the old text before the note is rewritten. Otherwise it could show
  // the new text already, and the test would prove nothing.
  await expect(sheet).toBeVisible();
  await rewriteElsewhere(anna, '<p>Noce</p><p>Rovere</p>');

  await sheet.getByRole('button', { name: 'Opzioni' }).click();
  await page.getByRole('menuitem', { name: 'Modifica' }).click();
  await expect(text(page)).toContainText('Rovere');
  // Moves the caret to the end of the last paragraph, so that " e faggio" joins "Rovere" there.
  // The wait before it makes sure that the current text has arrived in the editor.
  await text(page).press('Control+End');
  await page.keyboard.type(' e faggio');
  await save(page).click();
  await expect(editor(page)).toHaveCount(0);
  expect(await stored(anna)).toMatchObject({ content: '<p>Noce</p><p>Rovere e faggio</p>' });
});

test('warns before overwriting the text of another user', async ({ page, signedIn }) => {
  const anna = await signedIn('anna');
  await beginToEdit(page, anna);
  await text(page).fill('Rovere');
  const content = '<p>Faggio</p>';
  await rewriteElsewhere(anna, content);
  await save(page).click();
  await expect(editor(page).getByRole('alert')).toContainText('modificati anche altrove');
  await expect(text(page)).toHaveText('Rovere');
  // The first save has only warned: the other text is still stored, and the user's own is still in
  // the editor. Saving again after the warning counts as consent and overwrites it.
  expect(await stored(anna)).toMatchObject({ content });
  await save(page).click();
  await expect(editor(page)).toHaveCount(0);
  expect(await stored(anna)).toMatchObject({ content: '<p>Rovere</p>' });
});

test('shows a picture that another user has added before it is overwritten or deleted', async ({
  page,
  signedIn,
}) => {
  const drawing =
    '<svg xmlns="http://www.w3.org/2000/svg" width="900" height="600"><rect width="900" height="600"/></svg>';
  // Encoding is needed because the drawing contains double quotes, which would end the `src`
  // attribute.
  const content = `<p>Noce</p><p><img alt="Anta" src="data:image/svg+xml,${encodeURIComponent(drawing)}"></p>`;
  const anna = await signedIn('anna');
  await beginToEdit(page, anna);
  await text(page).fill('Noce e faggio');
  await rewriteElsewhere(anna, content);
  await save(page).click();
  const theirs = editor(page).locator('section').getByRole('img', { name: 'Anta' });
  // A ratio of 1 demands that the whole picture is in view, although it is 900 by 600 pixels. A
  // corner of it wouldn't tell the user what is about to be lost.
  await expect(theirs).toBeInViewport({ ratio: 1 });
  expect(await stored(anna)).toMatchObject({ content });
  await editor(page).getByRole('button', { name: 'Annulla', exact: true }).last().click();

  await viewer(page).locator('vn-note-preview').getByRole('button', { name: 'Opzioni' }).click();
  await page.getByRole('menuitem', { name: 'Altre opzioni' }).click();
  await page.getByRole('button', { name: 'Elimina questo contenuto' }).click();
  await page.getByRole('button', { name: 'Sì' }).click();
  const question = page.locator('dialog').filter({ hasText: 'modificati poco fa' });
  await expect(question.getByRole('img', { name: 'Anta' })).toBeInViewport({ ratio: 1 });
  // The user has already answered "Sì", yet the note still exists, because its change meanwhile
  // raises a second question that shows the picture.
  expect(await stored(anna)).toMatchObject({ content });
});

test("warns before overwriting another user's text, also after the user had to sign in again", async ({
  page,
  service,
  signedIn,
}) => {
  const anna = await signedIn('anna');
  await share(anna, 'Piano', '<p>Noce</p>');
  await signIn(page, 'anna');
  await edit(page, 'Piano');
  await text(page).fill('Rovere');
  await service.answer({ path: 'blog/updateBlog', status: 401, times: 1 });
  await save(page).click();
  await page.getByLabel(/email/i).fill('anna@vontrel.example');
  // Filling in the email first proves that the save was rejected and the login is shown. The other
  // change thus falls between the rejected save and the new session.
  await rewriteElsewhere(anna, '<p>Faggio</p>');
  await page.getByLabel(/password/i).fill('demo');
  await page.keyboard.press('Enter');

  await edit(page, 'Piano');
  await expect(text(page)).toHaveText('Rovere');
  await save(page).click();
  // The editor was opened again after the other change, yet it must still warn. The draft has to
  // remember which text it was based on, instead of taking the current one as its base.
  await expect(editor(page).getByRole('alert')).toContainText('modificati anche altrove');
  expect(await stored(anna)).toMatchObject({ content: '<p>Faggio</p>' });
});

test("tells the user that a picture couldn't be pasted into an existing note", async ({ page, signedIn }) => {
  await beginToEdit(page, await signedIn('anna'));
  // Runs inside the page, where `DataTransfer` and `ClipboardEvent` exist. The event bubbles and
  // can be cancelled, as a real paste can, so handlers on parents of the field receive it too.
  await text(page).evaluate((field) => {
    const clipboardData = new DataTransfer();
    clipboardData.items.add(new File(['schermo'], 'schermo.png', { type: 'image/png' }));
    field.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }));
  });
  await expect(page.getByText('Non è stato possibile incollare alcune immagini.')).toBeVisible();
});

test('tells the user at once that a note being opened for editing was deleted by another user', async ({
  page,
  signedIn,
}) => {
  const bruno = await signedIn('bruno');
  await share(bruno, 'Misure', '<p>Noce</p>');
  await enter(page, 'anna', `context/${BOX}/notes`);
  const note = page.locator('li.card', { hasText: 'Misure' });
  await expect(note).toBeVisible();
  await bruno.ask('POST', 'blog/updateBlog', { action: 'delete-blg', msgid: (await stored(bruno)).id });
  await note.getByRole('button', { name: 'Opzioni' }).click();
  await page.getByRole('menuitem', { name: 'Modifica', exact: true }).click();
  await expect(editor(page).getByRole('alert')).toContainText('Non è più qui');
  await expect(save(page)).toHaveCount(0);
  await editor(page).getByText('Chiudi').click();
  await expect(editor(page)).toHaveCount(0);
  // The board listed the note until now, though it was deleted before the menu was opened. Closing
  // the message must also remove the outdated entry.
  await expect(note).toHaveCount(0);
});

test('prints an open note in full, without its controls and the page behind it', async ({
  page,
  signedIn,
}) => {
  await share(await signedIn('anna'), 'Consegne', '<p>Copriscarpe, cartone, sorriso.</p>'.repeat(100));
  await enter(page, 'anna', `context/${BOX}`);
  await card(page, 'Consegne').getByRole('button').click();
  const text = viewer(page).locator('.text');
  await expect(text.getByRole('paragraph')).toHaveCount(100);
  await text.evaluate((element) => element.scrollTo(0, 500));

  const pdf = await page.pdf({ format: 'A4' });
  // Latin-1 turns each byte into one character, so binary data can't disturb the search. The `\b`
  // keeps `/Pages`, the parent of the page objects, out of the count. Printing just the visible
  // part of the 100 paragraphs would need fewer than four sheets.
  expect(pdf.toString('latin1').match(/\/Type \/Page\b/g)).toHaveLength(4);
  // After printing, the user goes on reading where they were.
  expect(await text.evaluate((element) => element.scrollTop)).toBe(500);

  await page.emulateMedia({ media: 'print' });
  // Emulating print media applies the styles but fires no print events, so they are dispatched by
  // hand. That allows locators to inspect the print layout, which a PDF doesn't.
  await page.evaluate(() => dispatchEvent(new Event('beforeprint')));
  await expect(text.getByRole('paragraph').last()).toBeVisible();
  await expect(page.getByRole('button').filter({ visible: true })).toHaveCount(0);
  await expect(page.getByRole('main')).toBeHidden();
  await page.evaluate(() => dispatchEvent(new Event('afterprint')));
  await page.emulateMedia({ media: null });
  await expect(viewer(page).getByRole('button', { name: 'Chiudi' })).toBeVisible();
});
